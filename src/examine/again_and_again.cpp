#include <algorithm>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "overworld/walls.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "scenes/answers.h"
#include "scenes/moves.h"

// Things that say something else each time the heroine comes back to them.
namespace {
struct Visit {
    int count;
    Pages words;
};
// clang-format off
constexpr Visit rock[] = {
    {1, "535"}, {2, "536"}, {3, "537-538"}, {4, "539"}, {5, "540"}, {10, "541"}, {14, "542"}, {20, "543"}, {24, "544"},
    {30, "545-547"}, {35, "548"}, {40, "549-550"}, {41, "551"}, {45, "552-554"}, {50, "555-557"}, {55, "558-559"},
    {60, "560"}, {61, "561"},
};
constexpr Visit can[] = {
    {1, "772-773"}, {2, "774-775"}, {3, "776-777"}, {4, "778"}, {5, "779-780"}, {6, "781"}, {7, "782-783"},
    {8, "784 viriv_goof, 785 zorar_curious, 786 viriv_goof, 787-788 zorar_curious, 789 viriv_heh, 790 zorar_pout, "
        "791 viriv_heh, 792 zorar_pout, 793 viriv_heh, 1882 zorar_happy, 1883 spr_dot, 1884 zorar_sad, 1885 viriv_mug"},
};
constexpr Visit closet[] = {
    {0, "2137, 2195, 2196 zorar_happy, 2197 zorar_mug, 2198 viriv_hmph, 2201 viriv_mad, 2202-2203 zorar_mug, "
        "2204 viriv_hmph, 2205 viriv_confident"},
    {1, "2137, 2190"}, {2, "2137, 2191, 2192-2193 viriv_goof, 2194 zorar_mug"}, {3, "2137, 2199, 2200 zorar_mug"},
    {4, "2137, 2206, 2207 zorar_mug"}, {5, "2137, 2208-2209"}, {6, "2137, 2210, 2211 zorar_yum"}, {7, "2137, 2212"},
    {8, "2189"},
};
// clang-format on
Pages of_visit(std::span<const Visit> visits, int count) {
    const auto at = std::ranges::find(visits, count, &Visit::count);
    return at == visits.end() ? Pages() : at->words;
}

struct Patient : Answerer {  // answers every press of A, without the usual pause after an answer
    void step() override {
        rests = 0;
        Answerer::step();
    }
};
struct Rock : Patient {  // answers only some presses of A, such as the 5th and the 10th; the list is `rock`
    static constexpr int last = 61;
    void answer() override { say(of_visit(rock, game.rock_talks = std::min(game.rock_talks + 1, last))); }
};
struct TrashCan : Patient {
    static constexpr int last_talk = 8;  // after it the talks begin anew
    void answer() override { say(of_visit(can, game.trash_talks = game.trash_talks % last_talk + 1)); }
};
constexpr int closet_opened = 110;  // flag: how often the heroine has opened the closet
// clang-format off
constexpr Row looks_in[] = {
    passing(6, [] { talk(of_visit(closet, static_cast<int>(flag(closet_opened)))); }),
    once(10, [](Scene& s) { flag(closet_opened) = std::min(flag(closet_opened) + 1, 8.0); s.end(); }),
};
// clang-format on
struct Closet : Answerer {
    void answer() override { play(looks_in); }
    void draw(Painter&) const override {}
};

// ---- twelve gravestones: each disappears once the heroine has read it

constexpr int graves = 12;
constexpr int visited = 700;  // flag: how many graves the heroine has visited; the next twelve flags: which ones
struct Gravestone : Answerer {
    int number = 1;
    double& done() const { return flag(visited + number); }
    void start() override { number = std::stoi(acts_as().text().substr(std::string("obj_gravestone_").size())); }
    void step() override {
        depth = -y;
        stand_solid(*this, body);
        body->sprite = sprite;  // as wide as the stone
        if (done() == 1) visible = false;
        if (scene.running() && visible) stay_in_sight(game.suit_on ? 24 : 16);
        Answerer::step();
    }
    bool listens() const override { return visible; }
    void answer() override;
};
Script<> farewell(Scene& s) {
    constexpr int first = 12243;
    co_await s.say(3, "12242-12243", 4);
    sound("snd_quenby_phantom_sound");
    s.owner->visible = false;
    const int count = static_cast<int>(++flag(visited));
    log_for_owner(decimal(count));
    co_await beat(7);
    count < graves ? tell(first + count, false) : talk("12255-12256");
    co_await heard(2);
    s.owner.as<Gravestone>()->done() = 1;
    if (count < graves) co_return;
    const Reward thanks{.gifts = {gift::item(items::second_wind)}};
    chime(thanks);
    grant(thanks);
    co_await s.say("12085");
}
void Gravestone::answer() { play(farewell); }

// ---- ancient texts: reading one takes the heroine to another room

struct AncientText : Answerer {
    void answer() override;
    void draw(Painter&) const override {}
};
// clang-format off
constexpr Row reads[] = {
    passing(10, [](Scene& s) {
        talk(s.owner->is("obj_interact_ancient_text_1") ? Pages("1581, 1582 zorar_curious")
                                                        : Pages("5178, 5179 zorar_curious"));
    }),
    once(14, [] { sound("snd_emphasis_effect"); drop_curtain(); }),
    hold(15, curtain_down, [](Scene& s) {
        Warp there = warp_of(*s.owner);
        there.suit_off = there.replaces = there.curtain_ends = true;
        there.banner = Warp::again;
        there.facing = Facing::down;
        s.end({.frozen = true});
        if (warp(there)) return;
        game.mode = Mode::free;
        lift_curtain();
    }),
};
// clang-format on
void AncientText::answer() {
    const bool unreadable = is("obj_interact_ancient_text_1") && game.story < story::chronos_beaten;
    if (unreadable) return say("1034, 1332 zorar_curious");
    play(reads);
}

const Types types = [] {
    for (int number = 1; number <= graves; ++number)
        Types{row<Gravestone>(Kind::known("obj_gravestone_" + std::to_string(number)))};
    return Types{row<Rock>("obj_interact_rock_dialogue"), row<TrashCan>("obj_interact_trash_can"),
                 row<Closet>("obj_zorar_closet"), row<AncientText>("obj_interact_ancient_text_1"),
                 row<AncientText>("obj_interact_ancient_text_warp")};
}();
}
