#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/walls.h"
#include "recorded_visit.h"

// How the heroine and her followers walk, fly, stand aside for a talk and go on, and what the view does.
namespace {
std::string place(const Instance* it) {
    if (!it) return "away";
    std::string all =
        brief(it->x) + ' ' + brief(it->y) + ' ' + it->sprite.text().substr(4) + ' ' + brief(std::floor(it->frame));
    if (std::fabs(it->depth + it->y) > 0.001) all += " depth " + brief(it->depth);
    return (it->visible ? "" : "hidden ") + all + (it->xscale == 1 ? "" : " x" + brief(it->xscale));
}
std::string party_now() {
    std::string all = place(heroine.get());
    if (game.viriv_here) all += " | " + place(viriv_follower.get());
    if (game.dereze_here) all += " | " + place(dereze_follower.get());
    const Vec usual = view_on({heroine->x, heroine->y});
    if (std::fabs(view.x - usual.x) + std::fabs(view.y - usual.y) > 0.01)
        all += " | view " + brief(view.x) + ' ' + brief(view.y);
    return all + (game.mode == Mode::free ? "" : " mode " + std::to_string(static_cast<int>(game.mode)));
}
std::string figures(const std::string& picture) {  // the scarf in flight is very many boxes
    const auto first = picture.find("box"), last = picture.rfind("box");
    return first == picture.npos ? picture : picture.substr(0, first + 40) + " ... " + picture.substr(last);
}
struct Walk {
    RoomName room;
    double x, y;
    int story = 144;
    bool bridge = false;
};
constexpr Walk walks[] = {{"rm_vivizavaru_main", 507, 436},
                          {"rm_6_storage_area", 889, 1000},
                          {"rm_24_copernicus", 816, 340},
                          {"rm_30_loot_area_3", 160, 160},
                          {"rm_34_wasteland_zone_1", 748, 334},
                          {"rm_35_veltrix_hq_1", 624, 530},
                          {"rm_35_veltrix_hq_1", 830, 1290, 63},
                          {"rm_44_silica", 712, 262},
                          {"rm_85_summers_cove", 700, 420},
                          {"rm_87_forsaken_trail_1", 1046, 108},
                          {"rm_88_forsaken_trail_2", 309, 980, 144, true},
                          {"rm_91_energ_corp_2", 440, 211}};
}

TEST(Recorded, Walks) {
    RecordedFile all("walks");
    Visit run;
    static constexpr const char* keys[] = {"UP", "LEFT", "DOWN", "RIGHT"};
    for (const Walk& one : walks)
        for (const int party : {2, 3, 4, 5}) {  // 4: three in flight; 5: three close together, as in some scenes
            run.begin(one.story);
            all_done();
            game.suit_owned = true;
            game.suit_on = party == 4;
            game.viriv_here = party > 1;
            game.dereze_here = party > 2;
            if (party == 2 && one.story == 144) continue;
            game.walk_layer = 1;
            run.enter(one.room, one.x, one.y);
            walk_on_bridges(one.bridge);
            send_followers_away();
            call_followers();
            heroine->loose = party == 5;
            if (party == 5) game.camera_speed = 0.25;
            Random dice;
            dice.seed(static_cast<std::uint64_t>(&one - walks + 1));
            std::string lines;
            for (int step = 0; step < 24; ++step) {
                begin_laws();  // one of them would miss the places that the followers have without a scene
                const int way = dice.whole(0, 3), aslant = dice.whole(0, 2);
                run.hold(keys[way]);
                if (aslant == 0) run.hold(keys[(way + 1) % 4]);
                run.frames(dice.whole(4, 40));
                if (step % 7 == 6) regroup();
                if (step % 3 == 0) lines += party_now() + '\n';
                run.release(keys[way]);
                run.release(keys[(way + 1) % 4]);
                if (step % 6 != 5 || game.mode != Mode::free || party == 1) continue;
                run.frames(dice.whole(1, 20));
                heroine->stop();
                game.mode = Mode::frozen;
                talk("4206 spr_dot", true);
                run.frames(50);
                lines += "in a talk " + party_now() + '\n';
                run.talk();
                run.frames(2);
            }
            heroine->rate = viriv_follower->rate = dereze_follower->rate = 1;  // so that nobody breathes
            for (const Kind who : {Kind("obj_char_player"), Kind("obj_viriv_follow"), Kind("obj_dereze_follow")})
                lines += "painted " + figures(painted(::all(who))) + '\n';
            all.add(one.room.text() + (party == 4   ? " in flight"
                                       : party == 5 ? " close together"
                                                    : " party " + std::to_string(party)),
                    lines);
        }
}
