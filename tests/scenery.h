#pragma once
#include <algorithm>
#include <string>

#include "battle_player.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/device.h"
#include "runtime/room.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "support.h"

// A place in this room where the heroine can come in and where the condition holds.
inline Vec arrival(RoomName there, const Condition& when) {
    Vec at{when.x.inside(), when.y.inside()};
    if (when.x.any() || when.y.any()) {
        for (const RoomName from : RoomName::all())
            for (const Placed& door : map_of(from).placed) {
                const auto value = [&](const char* name) {
                    const auto found = door.settings.find(name);
                    return found == door.settings.end() ? std::string() : found->second;
                };
                if (value("targetRoom") != there.text() || value("targetX").empty()) continue;
                const Vec spot{std::stod(value("targetX")), std::stod(value("targetY"))};
                if (when.x.any()) at.x = spot.x;
                if (when.y.any()) at.y = spot.y;
                if (when.x.has(spot.x) && when.y.has(spot.y)) return spot;
            }
        if (at.x == 0 || !when.x.has(at.x)) at.x = std::min(map_of(there).width / 2.0, when.x.high - 1);
        if (at.y == 0) at.y = std::min(map_of(there).height / 2.0, when.y.high - 1);
    }
    return at;
}
inline Condition time_of(const PlacedScene& one) {
    Condition when = one.when;
    const auto& of_type = conditions(info(one.kind).when);
    if (of_type.empty()) return when;
    if (when.story.any()) when.story = of_type[0].story;
    for (const FlagIs& more : of_type[0].flags) when.flags.add(more);
    return when;
}
inline RoomName home_of(Kind scene, Vec* place = nullptr) {
    for (const RoomName room : RoomName::all())
        for (const Placed& it : map_of(room).placed)
            if (it.kind == scene && !conditions(it.when).empty()) {
                if (place) *place = {it.x, it.y};
                return room;
            }
    return {};
}

// If Viriv or Zorar speaks now although no picture of her is visible: what she says. Some rooms are left out, because
// there a group of people is a single picture, or she calls from far away.
inline std::string said_by_nobody() {
    static constexpr RoomName others[] = {"rm_26_cafe_copernicus", "rm_34_wasteland_zone_1", "rm_66_vss_space",
                                          "rm_85_summers_cove"};
    // Rooms in which Viriv is hidden before a fight and speaks all the same.
    static constexpr RoomName folded[] = {"rm_28_bandit_ship_1", "rm_4_barrier_facility"};
    if (!text_box || std::ranges::count(others, room())) return {};
    const auto all = everything();
    for (const std::string_view who : {"viriv", "zorar"}) {
        if (who == "viriv" && std::ranges::count(folded, room())) continue;
        const auto shows = [&](Sprite sprite) { return sprite && sprite.text().find(who) != std::string::npos; };
        if (shows(text_box->pages[text_box->page].portrait) && std::ranges::none_of(all, [&](const Handle& one) {
                return one->visible && one->alpha > 0 && one->xscale != 0 && shows(one->sprite);
            }))
            return text_box->says();
    }
    return {};
}

// hasty: presses A at random moments; sleepy: holds B, which skips texts; brisk: sees each page, for a frame or two
enum Reader { hasty, sleepy, brisk };
struct Scenery : Playthrough {
    std::string unseen;          // the last text that said_by_nobody() has returned
    bool walked_on_air = false;  // true: the heroine was drawn on foot while she was flying
    int answer = 0;              // what `brisk` answers to each question when it is first asked, from 0

    void stand_at(RoomName there, Vec at, const Condition& when) {
        set("flag.36", "4");  // Viriv has explained battles already
        Driver::room("rm_splash", 0, 0);
        flag(flags::beach) = 99;      // the holidays on the beach are over
        flag(flags::realm_talk) = 1;  // the party has already talked about the phantom realm
        game.flag[228] = 1;           // so that B does not open the pause menu
        game.story = 99;              // a point at which both followers are there, if `when` names no other
        when.make_true();
        game.viriv_here = game.story != 0;
        game.dereze_here = game.story >= 72;
        Driver::room(there.text(), at.x, at.y);
        regroup();
        if (Instance* way_out = first("obj_tavi_ruins_entrance2"); way_out && game.story == 112) way_out->y = 0;
    }
    void empty(Kind but = {}) {
        for (const Handle one : everything())
            if (!one->persistent && one->kind() != but && !one->is("obj_wall_base")) destroy(one);
        send_followers_away();
    }
    bool undecorated = false;  // true: the room has only what the story needs, as somebody's own map may have it
    void take_down_decorations() {
        for (const Handle one : everything())
            if (one->kind().text().starts_with("prop_") || one->is("obj_clock_hands") || one->is("obj_sunset_lane"))
                destroy(one);
    }
    void watch() {
        if (const std::string said = said_by_nobody(); !said.empty()) unseen = said;
        walked_on_air |= game.suit_on && heroine->visible && heroine->sprite.text().find("jet") == std::string::npos;
    }
    // Turns a page in each second frame.
    void press_on(bool reads) {
        const bool asks = text_box && text_box->asks();
        device::key('X', runner->saves.shown || exists("obj_credits") ? frames_run() % 16 < 2 : reads && text_box);
        device::key('Z', reads && !runner->saves.shown && frames_run() % 2);
        if (asks && std::ranges::none_of(text_box->pages[text_box->page].options, &Page::Option::chosen))
            text_box->option = std::min(answer, text_box->pages[text_box->page].choices - 1);
    }
    static bool calm() { return game.mode == Mode::free && !runner->active() && !talking() && !in_battle(); }
    static bool at_the_title() { return exists("obj_game_reset"); }  // after the end of the story
    // Reads texts and wins fights until the player has been free to walk for 30 frames. False: that did not happen.
    bool play(Reader reader, int most = 80000) {
        Random thumb;
        for (int free = 0; most > 0; --most) {
            stop("mus_credits");  // ends the credits, which last as long as their music
            if (in_battle()) {
                for (Foe& foe : battle.foes) foe.hp = std::min(foe.hp, 1.0);
                if (battle.fight.plan.until_combo && battle.state == State::command) battle.fight.combos_used = 1;
                for (Member& one : game.party) one.hp = one.hp_max;
                device::key('X', false);
                fight(commands, 1);
                continue;
            }
            // presses A also without a text, because some scenes have a meter that asks for it
            const bool asked = text_box ? text_box->asks() : !runner->saves.shown && reader == sleepy;
            const bool reads = free == 0;  // while she is free to walk, B would open the menu
            device::key('X', runner->saves.shown || exists("obj_credits") ? most % 16 < 2 : reads && reader == sleepy);
            device::key('Z', reads && (reader == sleepy ? asked && most % 4 < 2 : thumb.whole(0, 3) == 0));
            if (reader == brisk) press_on(reads);
            frames(1);
            if (undecorated) take_down_decorations();
            if (reader != brisk) watch();
            if (at_the_title()) return true;
            free = calm() ? free + 1 : 0;
            if (free == 30) return true;
        }
        return false;
    }
};
