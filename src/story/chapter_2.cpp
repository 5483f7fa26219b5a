#include "story/chapter_2.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/placed.h"

// The first scene of chapter two, the alarm in mission control, and functions that other scenes of the chapter use.
bool acts(Instance& who, Sprite picture, double last) {
    if (who.sprite != picture) who.pose(picture, 0, 1);
    if (who.frame < last) return false;
    who.frame = last;
    who.rate = 0;
    return true;
}
bool pan(Scene& scene, double push, double y) {
    Instance& view = *scene.owner;
    if (push > 0 ? view.y >= y : view.y <= y) {
        view.vspeed = 0;
        return true;
    }
    view.vspeed += push;
    return false;
}

namespace {
constexpr The<> ravodo = "obj_npc_ravodo_cutscene", viruzo = "obj_npc_viruzo_cutscene", dizo = "obj_npc_dizo_cutscene";

struct RedFlash : Instance {
    static constexpr int lasts = 165;
    int left = 0;
    void step() override { left = std::max(left - 1, 0); }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        constexpr int pulse = 55;  // frames from one sound of the alarm to the next
        if (left > 0) paint.rectangle(0, 0, 320, 180, 0x2816c2, 0.3 * (left % pulse) / pulse);
    }
};
const Types types{row<RedFlash>("obj_red_flash")};
}
void red_flash() {
    each("obj_red_flash", [](Instance& it) { static_cast<RedFlash&>(it).left = RedFlash::lasts; });
}

namespace {
void alarm() { sound("snd_quenby_warning_alarm"); }
void look_at_the_room(Scene& s) {
    game.suit_on = false;
    game.camera_speed = 1;
    s.owner->x = 220;
    s.owner->y = 200;
    camera->follow(s.owner);
    hide(us);
    hide({"obj_shadow"});
}
void both_come_down(Scene& s) {  // Ravodo and Viruzo walk down, also while a text box is open
    constexpr int begins = 281;
    if (s.clock < begins) return;
    camera->follow(viruzo.kind);
    if (viruzo->y < 124) {
        ++viruzo->y;
        viruzo->rate = 1;
        if (viruzo->y >= 124) stand(*viruzo);
    }
    if (ravodo->y < 137) {
        ++ravodo->y;
        ravodo->rate = 1;
    } else if (ravodo->x < 285) {
        turn(*ravodo, Facing::right);
        ++ravodo->x;
    } else
        stand(*ravodo, Facing::up);
}

// clang-format off
constexpr Row mission_control[] = {
    passing(5, lift_curtain),
    hold(60, [](Scene& s) { return (s.owner->vspeed -= 1 / 600.0) <= -1 + 1e-9; }, [](Scene& s) {
        s.owner->vspeed = 0;
        show({ravodo.kind});
    }),
    hold(61, [] { return walk_up(*ravodo, 77); }, [] { stand(*ravodo, Facing::left); }),
    say(65, "1706 ravodo_mug, 1712, 1713 viruzo_eyesclosed, 1714 ravodo_mug"),
    say(120, "1715 viruzo_proud, 1716 viruzo_mug"),
    once(125, [] { turn(*ravodo, Facing::up); }),
    say(130, "1717 ravodo_mug, 1718-1719 viruzo_proud, 1720 viruzo_heh, 1721 viruzo_mug, 1722 ravodo_mug"),
    once(135, [] { turn(*ravodo, Facing::left); turn(*viruzo, Facing::right); }),
    say(140, "1723 viruzo_mug, 1724-1728 ravodo_mug, 1729-1730 viruzo_worried, 1731-1732 viruzo_worried2"),
    once(160, [] {
        each("obj_vss_screen2", [](Instance& it) { it.frame = it.rate = 0; });
        turn(*ravodo, Facing::down); turn(*viruzo, Facing::down);
        fall_silent();
        alarm();
        red_flash();
    }),
    once(215, [] { exclaim_high(*ravodo); exclaim_high(*viruzo); alarm(); }),
    once(270, alarm),
    once(275, [] {
        each({"obj_npc_veltrix_20", "obj_npc_veltrix_21", "obj_npc_veltrix_22", dizo.kind}, exclaim_high);
        each("obj_npc_veltrix_21", [](Instance& it) { turn(it, Facing::up); });
    }),
    once(325, [] { show({"obj_vss_screen"}); hide({"obj_vss_screen2"}); music("mus_code_blue"); }),
    say(330, "1733 spr_dot, 1735 viruzo_yell, 1736-1738 dizo_mad"),
    once(335, [] { exclaim_high(*dizo); exclaim_high(*viruzo); }),
    say(340, "1739 dizo_mad"),
    hold(345, [] { return acts(*viruzo, "Viruzo_Think", 4); }),
    say(350, "1740 viruzo_yell, 1741 viruzo_worried2, 1742 viruzo_eyesclosed"),
    once(400, [] { viruzo->pose("spr_viruzo_down", 0, 0); }),
    say(405, "1743 viruzo_yell, 1744-1745 ravodo_mug, 1746 viruzo_yell, 1747 dizo_mad, 1748-1750 viruzo_yell, "
             "1751 ravodo_mug, 1752 viruzo_yell, 1753 viruzo_concerned, 1754 dizo_concerned, 1755 viruzo_eyesclosed"),
    once(410, [] { turn(*viruzo, Facing::up); }),
    say(415, "1756-1757 viruzo_eyesclosed, 1758-1759 viruzo_yell"),
    hold(500, [] { return acts(*viruzo, "Viruzo_Hope", 10); }),
    say(505, "1760 viruzo_concerned"),
    once(510, [] { viruzo->pose("spr_viruzo_down", 0, 0); }),
    say(515, "1761-1764 viruzo_yell, 1765 viruzo_worried, 1766 viruzo_worried2, 1767 viruzo_worried, 1768 viruzo_yell, "
             "1769 spr_dot, 1770-1771 viruzo_eyesclosed, 1772-1773 viruzo_concerned"),
    once(520, drop_curtain),
    hold(525, curtain_down, [](Scene& s) {
        s.end({.story = story::at_the_dock, .frozen = true});
        next_room({.room = "rm_13_vss_east_dock", .x = 494, .y = 154, .walk_layer = walk_layers::ground});
    }),
};

constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch2_1", .script = mission_control, .when = {.story = story::chronos_beaten},
     .begins = Begins::by_itself,
     .story = 29, .first = look_at_the_room, .always = both_come_down, .clock = -60},
};
// clang-format on
const PlacedScenes here(scenes);
}
