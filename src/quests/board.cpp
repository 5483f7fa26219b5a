#include "core/chapters.h"
#include "core/flags.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "quests/quests.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"

// The mission board of the station. The heroine takes on a mission by reading its notice. A map then shows where it is.
namespace {
struct MissionBoard : ListTerminal {
    bool shows_map = false;
    double shown = 0;

    Pages greeting() const override { return "3876"; }
    bool has_list() const override { return missions().front().post.hangs.holds(); }
    int rows() const override { return static_cast<int>(missions().size()); }
    void step() override {
        shown = step_to(shown, shows_map ? 0.8 : 0, 0.05);
        ListTerminal::step();
    }
    void choose() override {
        const Quest& mission = missions()[row - 1];
        double& state = flag(mission.flag);
        if (!mission.post.hangs.holds() || (is_done(mission) && !mission.post.stays)) return;
        shows_map = true;
        if (state == 0) state = 1;
        talk(mission.post.briefing);
    }
    void back_to_list() override { shows_map = false; }
    void draw_list(Painter& paint) const override {
        constexpr int heading = 9727, states[] = {8603, 8604, 8605};
        constexpr std::uint32_t inks[] = {ink::red, ink::gold, ink::green};
        paint.sprite("spr_missions_bg", 0, 0, 0);
        paint.sprite("spr_missions_selector", 0, 0, below(row));
        page_title(paint, heading);
        for (int i = 1; i <= rows(); ++i) {
            const Quest& it = missions()[i - 1];
            if (const auto state = static_cast<std::size_t>(flag(it.flag)); it.post.hangs.holds() && state < 3) {
                label(paint, states[state], 25, line(i), inks[state]);
                label(paint, it.post.title, 82, line(i));
            }
        }
        if (!shows_map) return;
        const Sprite map = game.story < story::home_again ? Sprite("spr_mini_map_missions")
                           : !after_the_end.holds()       ? Sprite("spr_mini_map_missions_2")
                                                          : Sprite("spr_mini_map_missions_3");
        const double alpha = shown + 0.2;
        paint.sprite("spr_missions_lisk", 0, 0, 0, {.alpha = alpha});
        paint.sprite(map, 0, 40, 0, {.xscale = 0.5, .yscale = 0.5, .alpha = alpha});
    }
};
const Types types{row<MissionBoard>("obj_missions")};
}
