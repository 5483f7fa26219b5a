#include <set>
#include <sstream>

#include "battle/combos/list.h"
#include "battle/enemies/names.h"
#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "battle/hud/hud.h"
#include "battle/hud/screens.h"
#include "battle/skills/table.h"
#include "battle_player.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/state.h"
#include "items/items.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "runtime/room.h"
#include "written.h"

namespace {
// A battle in which the test chooses the state. show() switches to a state and waits until
// its panels have moved into place.
struct Screens : Battlefield {
    Painter painter;
    explicit Screens(const BattlePlan& plan = {.enemies = {foes::hyperbee, foes::grimrock, foes::moleculoid}}) {
        start_battle(plan);
        for (int i = 0; i < 400 && battle.state != State::command; ++i) run_frame();
        for (int cell = 0; cell < 20; ++cell)
            game.skill_level[her][std::size_t(cell)] = game.skill_level[him][std::size_t(cell)] = 1;
    }
    void show(State state) {
        battle.state = state;
        battle.round.enemies_act = battle.enemy() >= 0;
        for (int i = 0; i < 60; ++i) slide_panels();
    }
    // True if a panel of the battle covers a part of this area of the screen. The area is given in px of the game.
    bool shown(int x, int y, int width, int height) {
        const auto picture = [&] {
            draw_frame(painter);
            std::vector<std::uint32_t> part;
            for (int row = 4 * y; row < 4 * (y + height); ++row)
                part.insert(part.end(), painter.pixels() + 1280 * row + 4 * x,
                            painter.pixels() + 1280 * row + 4 * (x + width));
            return part;
        };
        const auto with = picture();
        const auto drawing = std::exchange(later.draw_battle, [](Painter&) {});
        const auto without = picture();
        later.draw_battle = drawing;
        return with != without;
    }
};
}

TEST(BattleScreens, EachStateShowsItsOwn) {
    Screens field;
    using S = State;
    const std::vector<S> states{S::command, S::codex, S::skills, S::items,  S::use,
                                S::support, S::act,   S::follow, S::enemy_0};
    const std::vector<S> lists{S::skills, S::items, S::use, S::support};
    const struct {
        const char* what;
        int x, y, width, height;
        std::vector<S> in;  // the states in which a panel covers this area: the panel `what`, or a larger one
    } screens[] = {
        {"commands", 6, 62, 20, 6, {S::command, S::codex, S::skills, S::items, S::use, S::support}},
        {"skills", 130, 60, 60, 10, lists},
        {"cards", 190, 120, 80, 30, {S::support}},
        {"what she does",
         30,
         12,
         20,
         40,
         {S::command, S::codex, S::act, S::follow, S::skills, S::items, S::use, S::support}},
        {"shield button", 300, 148, 18, 9, {S::enemy_0, S::support}},
        {"enemies", 255, 1, 60, 22, states},
        {"party", 10, 168, 100, 8, states},
    };
    for (const S state : states) {
        field.show(state);
        for (const auto& one : screens)
            EXPECT_EQ(field.shown(one.x, one.y, one.width, one.height), std::ranges::count(one.in, state) > 0)
                << one.what << " in state " << int(state) / 10.0;
    }
    field.show(S::enemy_0);
    battle.turn.guard = Guard::hidden;
    EXPECT_FALSE(field.shown(274, 148, 44, 9)) << "no shield helps, and nothing says so";
}

TEST(BattleScreens, AnEnemysPlateIsDarkAsFarAsHisHpAreGone) {
    Screens field({.enemies = {foes::guardia}});
    field.show(State::command);
    const auto colour = [&](int x) {
        constexpr int above_the_words = 9;
        draw_frame(field.painter);
        return field.painter.pixels()[4 * (1280 * above_the_words + x)];
    };
    constexpr int left = 220, right = 316;
    const auto full = colour(left);
    EXPECT_EQ(colour(right), full);
    battle.foes[0].bearing.hp.shown /= 2;
    EXPECT_EQ(colour(left), full);
    EXPECT_NE(colour(right), full);
}

TEST(BattleScreens, TheDamagePanelOpensAnewWithEachHitButForQuickBlows) {
    struct Seen : Painter {
        double high = 0;
        void sprite(Sprite which, double, double, double, const Look& how) override {
            if (which == "spr_damage_bg") high = how.yscale;
        }
    } paint;
    Screens field({.enemies = {foes::hyperbee}});
    for (const auto& [apart, high] : {std::pair{100, 0.1}, {30, 0.1}, {10, 0.9}, {10, 0.9}}) {
        field.frames(apart);
        show_total(5, 0, false);
        field.frames(1);
        draw_total(paint);
        EXPECT_NEAR(paint.high, high, 1e-9) << apart;
    }
}

TEST(BattleScreens, TellTheRoundsThatAreLeft) {
    for (const int rounds : {0, 10, BattlePlan::rounds_left}) {
        Screens field({.enemies = {foes::ravager, foes::ravager, foes::ravager}, .rounds = rounds});
        field.show(State::command);
        const auto picture = [&](double left) {
            flag(flags::rounds_left) = left;
            draw_frame(field.painter);
            return std::vector(field.painter.pixels(), field.painter.pixels() + 1280 * 720);
        };
        EXPECT_EQ(picture(8) != picture(3), rounds != 0) << rounds;
    }
}

TEST(BattleScreens, NumbersBeyondAllBoundsPaintSomethingAndChangeNothing) {
    Screens field(
        {.enemies = {foes::chaos, foes::necromia, foes::ravager}, .boss = Boss::murk_slayer_again, .rounds = 3});
    game.dereze_here = true;
    for (const double much : {-5.0, 1e9}) {
        const int whole = int(much);
        for (Member& one : game.party) one = {whole, whole, whole, much, much, much, much, whole, whole, whole, whole};
        for (auto& levels : game.skill_level) levels.fill(whole);
        for (SupportSkill& one : game.support) one.level = whole;
        for (double& one : game.items) one = much;
        game.combo_meter = whole;
        flag(flags::his_meter) = flag(form_turns) = flag(form_variant) = much;
        Fight& fight = battle.fight;
        fight.rank = fight.vital = fight.crimson = fight.regrowth = fight.menu.held = fight.menu.item = whole;
        fight.won_bytes = fight.won_skill_points = fight.won_astrotech = fight.total.amount = much;
        fight.total.frames = 5;
        fight.of[her].sealed = {whole, 3, -1};
        fight.menu.picks = {whole, 19, -1};
        battle.turn.words = {true, true, true, true, whole, 0};
        battle.turn.follow_up = battle.turn.target_slot = whole;
        battle.panel[std::size_t(HudPanel::victory)] = 119;
        for (int state = -10; state <= 150; ++state) {
            constexpr State between[] = {State::codex,  State::skills_2, State::use,    State::use_2,
                                         State::follow, State::follow_2, State::codex_2};
            if (state % 10 != 0 && !among(State(state), {between[0], between[1], between[2], between[3], between[4],
                                                         between[5], between[6]}))
                continue;
            if (state == 80) continue;
            battle.state = State(state);
            const auto before = field.hash();
            draw_frame(field.painter);
            EXPECT_EQ(field.hash(), before) << "state " << state;
        }
    }
}

TEST(BattleScreens, TheCursorRestsOnSkillsThatAreOwned) {
    Battlefield field;
    const struct {
        std::vector<int> owned;
        int from;
        const char* key;
        int to;
    } walks[] = {
        {{0, 1, 2, 3, 4}, 4, "RIGHT", 4}, {{0, 1, 2, 3, 4}, 0, "LEFT", 4},   {{0, 1, 2, 3, 4}, 2, "DOWN", 4},
        {{0, 1, 2, 3, 4}, 3, "UP", 0},    {{0, 3, 12, 15}, 3, "DOWN", 15},   {{0, 3, 12, 15}, 15, "UP", 3},
        {{0, 3, 12, 15}, 3, "RIGHT", 12}, {{0, 3, 12, 15}, 12, "LEFT", 3},   {{0, 3, 12, 15}, 12, "DOWN", 15},
        {{0, 9, 10, 19}, 9, "RIGHT", 10}, {{0, 9, 10, 19}, 19, "RIGHT", 19}, {{0, 9, 10, 19}, 0, "LEFT", 9},
    };
    for (const auto& walk : walks) {
        game.skill_level[her].fill(0);
        for (const int cell : walk.owned) game.skill_level[her][std::size_t(cell)] = 1;
        battle.fight.of[her].skill = walk.from;
        field.hold(walk.key);
        game.mode = Mode::locked;  // so that the battle itself does not react to the key
        run_frame();
        move_skill_cursor(her);
        EXPECT_EQ(battle.fight.of[her].skill, walk.to) << walk.key << " from " << walk.from;
        field.release(walk.key);
        run_frame();
    }
}

// ---- all words fit where they are shown, in four languages

namespace {
struct Place {
    std::vector<int> texts;  // numbers of all texts that are shown at this place
    double width;            // px
    Letters letters = Letters::small;
};
std::vector<int> from_to(int first, int last) {
    std::vector<int> all;
    for (; first <= last; ++first) all.push_back(first);
    return all;
}
void fits(const std::string& words, double width, const TextLook& look, const std::string& what, int most_lines = 1) {
    const auto lines = look.font->wrap(words, 1e6);
    double widest = 0;
    for (const std::string& line : lines) widest = std::max(widest, look.font->width(line) * look.xscale);
    EXPECT_LE(widest, width + 1) << what << ": " << words;
    EXPECT_LE(int(lines.size()), most_lines) << what << ": " << words;
}
}
TEST(BattleScreens, NothingLiesOverWords) {
    Screens field;
    game.dereze_here = true;
    for (Member& one : game.party) one = largest_member;
    for (double& one : game.items) one = 999;
    for (Foe& foe : battle.foes) foe.hp = 99999;
    game.combo_meter = 100;
    flag(flags::tactics_worn) = 2;
    battle.fight.menu.held = 0;  // the first of the two cards is held for the next round
    for (settings.language = english; settings.language <= japanese; ++settings.language) {
        for (const State state : {State::command, State::skills, State::items, State::use, State::support,
                                  State::command_2, State::skills_2, State::act, State::enemy_0}) {
            field.show(state);
            EXPECT_EQ(cut_words(), "") << "state " << int(state) << ", language " << settings.language;
        }
        field.show(State::support);
        battle.fight.menu.locking = true;  // this panel may cover other words, but must show its own
        EXPECT_EQ(cut_words().find(text(9719)), std::string::npos) << "language " << settings.language;
        battle.fight.menu.locking = false;
    }
    const SpriteInfo& share = info(Sprite("spr_crossfire"));  // the panel with the damage that the other enemies take
    constexpr int border = 22;                                // px between the number and the panel's right edge
    EXPECT_GE(share.x - border, font(Letters::battle_yellow).width("99999"));
    EXPECT_GT(share.height - share.y, font(Letters::battle_yellow).line());
}
TEST(BattleScreens, EveryNameIsWholeInFourLanguages) {
    Screens field;
    game.dereze_here = true;
    game.story = story::the_end;
    const auto whole = [](const std::string& words) {
        const std::string cut = cut_words();
        std::istringstream lines(words);
        for (std::string line; std::getline(lines, line);)
            EXPECT_EQ(cut.find('"' + line), cut.npos) << line << ", language " << settings.language;
    };
    for (settings.language = english; settings.language <= japanese; ++settings.language) {
        field.show(State::support);
        for (int card = 0; card < support_skills; ++card) {
            battle.fight.cards[0] = {card, card, card};
            whole(support_name(card) + '\n' + support_text(card, 1));
        }
        for (int id = 1; id < 100; id += 3) {
            const std::string name = name_of(id);
            if (name.empty() || name.find("ç") != name.npos) continue;  // the cedilla reaches below the line
            battle.foes[1].id = battle.foes[2].id = id;
            whole(name);
        }
        field.show(State::skills_2);
        flag(form_menu) = 1;
        whole(text(10299) + '\n' + text(10406));
        flag(form_menu) = 0;
        field.show(State::act);
        battle.turn.art = {160, true};
        for (int& combo = battle.round.combo = 0; combo < combo_count(); ++combo) whole(combo_name(combo));
        battle.round.combo = no_combo;
    }
}
TEST(BattleScreens, WordsFitInFourLanguages) {
    Battlefield field;
    const Place places[] = {
        {{7798, 7799}, 76},
        {{9680}, 58},
        {{9683}, 56},
        {{9685}, 74},
        {{9686}, 72},
        {{9698, 9699, 10196}, 90},
        {{9708}, 60},
        {{9778}, 90},
        {{9709, 10428, 9885, 9887, 100001, 100002}, 80},
        {{9735, 9756}, 37},
        {{9745}, 37},  // if this text is too wide, the game writes it a little narrower
        {{9751}, 306},
        {{9752}, 140},
        {{9753}, 46},
        {{9754}, 137},
        {{9755}, 172},
        {{9769}, 58},
        {{9795}, 68},
        {{10197, 10198}, 12},
        {{10199}, 12},
        {{10211, 10212}, 20},
        {{10280}, 17},
        {{10281}, 38},
        {{10297, 10299}, 36},
        {{10298}, 31},
        {from_to(10371, 10400), 89},
        {{12127, 12128, 12134, 12381}, 96},
        {{7787, 7788, 7790, 7791, 7792, 9707, 10300, 10405, 10416, 10417, 10418, 10421, 10427}, 300, Letters::battle},
        {{10414, 10426}, 160, Letters::battle},  // between the two meters
        {{9682}, 124, Letters::battle},
    };
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        const std::string here = "language " + std::to_string(language) + ", ";
        for (const Place& place : places)
            for (const int id : place.texts)
                fits(text(id), place.width, place.letters == Letters::small ? small() : loud(place.letters),
                     here + std::to_string(id));
        const TextLook row{.font = &font(language == english    ? Letters::heading
                                         : language == japanese ? Letters::small
                                                                : Letters::tall)};
        for (const int id : {7794, 7795, 7796, 7797, 7800, 7801, 7802, 7803, 7804, 7805, 12390})
            fits(text(id), 44, row, here + "heading");
        for (const int id : all_enemies()) fits(name_of(id), 70, small(), here + "enemy");
        for (const Who who : {her, him})
            for (int number = 0; number < skills_each; ++number)
                for (int level = 1; level < 5; ++level)
                    fits(skill_name(who, number) + ": " + skill_text(who, number, level), 312, small(), here + "skill");
        if (language != english) {  // in English these words are part of the pictures
            fits(text(9719), 106, sized(0.75, 1), here + "whom");
            fits(text(9692), language == portuguese ? 95 : 76, sized(0.75, 0.75), here + "take one", 2);
            for (const int form : {10299, 10406}) fits(text(form), 134, sized(1, 1), here + "form");
        }
        fits(text(9687), 50, small(), here + "no support", 2);
        for (int card = 0; card < support_skills; ++card)
            for (int level = 1; level < 6; ++level) fits(support_text(card, level), 176, small(), here + "card", 2);
        for (int cell = 0; cell < item_cells; ++cell) {
            fits(text(item_name(cell)), 86, small(), here + "item");
            EXPECT_LE(paragraph_height(text(item_description(cell)), layout().items_width * layout().xscale), 34)
                << here << text(item_description(cell));
        }
        for (const int id : {12382, 12383, 12384, 12385})
            EXPECT_LE(paragraph_height(text(id), 200), 18) << here << text(id);
        for (int page = 0; page < 32; ++page) {
            const std::string words = hint_text(page) ? text(hint_text(page)) : "";
            const auto lines = font(Letters::small).wrap(words, language == english ? 232 : 450);
            EXPECT_LE(lines.size(), 4u) << here << words;
            for (const std::string& line : lines) fits(line, 245, small(), here + "beside Viriv");
            EXPECT_TRUE(words.find(", A ") == words.npos && words.find("、A") == words.npos)
                << here << "buttons have other letters on other devices: " << words;
        }
    }
}

TEST(BattleScreens, EachNumberStandsBesideItsWord) {
    constexpr int hp = 10197, sp = 10198, level = 10199;
    Battlefield field;
    game.dereze_here = true;
    start_battle({.enemies = {foes::hyperbee, foes::grimrock, foes::riptide}});
    field.frames(100);
    game.party = {Member{.level = 11, .hp_max = 13, .hp = 12, .sp_max = 15, .sp = 14, .shields_max = 7, .shields = 6},
                  Member{.level = 21, .hp_max = 23, .hp = 22, .sp_max = 25, .sp = 24, .shields_max = 9, .shields = 8}};
    for (int slot = 0; slot < 3; ++slot) battle.foes[static_cast<std::size_t>(slot)].hp = 31 + slot;
    field.frames(200);
    expect_written({{level, "11"}, {hp, "12"}, {sp, "14 0 6 0 7 0 8 0 9"}, {level, "21"}, {hp, "22"}, {sp, "24"}});
    expect_written({{hp, "31 Hyperbee"}, {hp, "32 Grimrock"}, {hp, "33 Riptide"}});
}

// ---- the panels

namespace {
struct Spot {
    RoomName room;
    double x, y;
};
// All places where the game has a battle: the spots where enemies wait, and the marks in the
// middle of the story's battles.
std::vector<Spot> battlefields() {
    static const std::set<std::string_view> centres{"obj_npc_saros_cutscene",   "obj_npc_rozir_cutscene_up",
                                                    "obj_npc_rozir_cutscene_4", "obj_sanctuary_saros",
                                                    "obj_magnesia_1",           "obj_ex_fight_1",
                                                    "obj_cutsc_ch1_2",          "obj_cutsc_ch1_4",
                                                    "obj_cutsc_ch1_5",          "obj_kepler_cutsc_1",
                                                    "prop_training_dummy",      "camera_target_11",
                                                    "camera_target_18"};
    std::vector<Spot> all;
    for (const RoomName room : RoomName::all())
        for (const Placed& it : map_of(room).placed) {
            const std::string_view kind = it.kind.text();
            const bool fights = kind.find("murk_spot") != kind.npos || centres.contains(kind) ||
                                (kind.starts_with("cutscene_") && kind.find("_battle") != kind.npos);
            if (fights) all.push_back({room, it.x, it.y});
        }
    return all;
}
}
TEST(BattleScreens, NothingLiesOverAPanelWhereverOneFights) {
    Battlefield field;
    Painter painter, panels;
    const auto drawing = std::exchange(later.draw_battle, [](Painter&) {});
    for (const Spot& at : battlefields()) {
        field.room(std::string(at.room.text()), at.x, at.y + 48);
        for (const Handle one : everything())
            one->visible |= one->depth > depths::overhead;  // also people who are hidden until a scene shows them
        start_battle(
            {.enemies = {foes::hyperbee}, .centre = *create("camera_target_11", at.x, at.y), .in_place = true});
        field.frames(60);
        Fighter& member = battle.party[her];
        battle.state = State::enemy_0;
        battle.turn.field = Field::grid;
        member.tile->x = view.x + 80;
        member.tile->y = view.y + 106;
        member.actor->visible = battle.foes[0].it->visible = battle.foes[0].tile->visible = false;
        draw_frame(painter);
        panels.begin(view);
        member.tile->draw(panels);
        int hidden = 0;
        for (int panel = 0; panel < 9; ++panel)
            for (int row = 0; row < 18; ++row) {
                const int from = 1280 * 4 * (106 - 33 + 24 * (panel % 3) + row) + 4 * (80 - 18 + 43 * (panel / 3));
                hidden +=
                    !std::equal(painter.pixels() + from, painter.pixels() + from + 4 * 37, panels.pixels() + from);
            }
        EXPECT_EQ(hidden, 0) << "rows of panels in " << at.room.text() << " at " << at.x << ' ' << at.y;
    }
    later.draw_battle = drawing;
}
