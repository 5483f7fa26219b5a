#pragma once
#include "battle/engine/battle.h"

// The phase form, into which Dereze can change. This figure is then drawn in his place. The form ends with the round in
// which he chooses the last of two or three skills; the flag form_turns counts them down.
constexpr int form_menu = 667, form_turns = 668, form_variant = 669;      // numbers of flags
constexpr int form_menu_closed = 0, form_menu_open = 1, form_chosen = 2;  // values of the flag form_menu
bool stronger_form();  // Dereze has two phase forms, a weaker and a stronger

struct PhaseForm : Instance {
    double veil = 0;  // alpha of the dark colour over the view while the phase form appears

    void start() override;
    void step() override;
    void animation_end() override;
    void draw(Painter& paint) const override;

  private:
    enum { veiling, rising, unveiling, standing } phase_ = veiling;
};
extern const The<PhaseForm> phase_form;
bool form_known();  // whether Dereze has learned the phase form
void choose_form();  // called in every frame while the menu of phase forms is open
