#pragma once
#include "battle/engine/battle.h"

// Dereze's phase form: for some turns this figure stands where he does and shows his poses in its own look.
constexpr int form_menu = 667, form_turns = 668, form_variant = 669;  // flags

struct PhaseForm : Instance {
    double veil = 0;  // over the field while it rises

    void start() override;
    void step() override;
    void animation_end() override;
    void draw(Painter& paint) const override;

  private:
    enum { veiling, rising, unveiling, standing } phase_ = veiling;
};
extern const The<PhaseForm> phase_form;
inline bool form_known() { return game.story > 77; }
void choose_form();  // every frame while its menu is open
