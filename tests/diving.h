#pragma once
#include <gtest/gtest.h>

#include "core/flags.h"
#include "core/input.h"
#include "doors/dive.h"
#include "driver/player.h"
#include "network/avatar.h"
#include "network/run.h"
#include "support.h"

constexpr const char* networks[] = {"",
                                    "rm_12_network_1",
                                    "rm_25_network_2",
                                    "rm_42_network_3",
                                    "rm_47_network_4",
                                    "rm_51_network_5",
                                    "rm_52_network_6",
                                    "rm_53_network_7"};

// Who offers a dive, beside whom the heroine stands, and the flag of that offer.
constexpr struct {
    const char* room;
    double x, y;
    Kind who;
    int flag;
} offers[] = {{"rm_44_silica", 712, 262, "obj_network_dive_robot", flags::robots_network},
              {"rm_84_the_hollow", 170, 150, "obj_halvek_dunmore", flags::dunmores_network}};

// Viriv dives into this network, from the storage area, and the player can move her.
struct Diving : Playthrough {
    explicit Diving(int number, std::uint64_t seed = 1, bool replay = true) : Playthrough(seed) {
        room("rm_6_storage_area", 700, 900);
        frames(2);
        flag(flags::relays_back) = replay;
        ::dive({.room = RoomName::find(networks[number]), .x = -100, .y = -100});
        for (int i = 0; i < 3000 && !(run && run->playing()); ++i) step(tap(bit(Button::a)));
        ::hold(0);
        frames(1);
    }
    void put(double x, double y) {
        avatar->x = avatar->previous_x = x;
        avatar->y = avatar->previous_y = y;
    }
    void fire(const char* way) {  // Viriv shoots once in this direction without moving
        const Vec place{avatar->x, avatar->y};
        hold("RT");
        hold(way);
        frames(3);
        EXPECT_EQ((Vec{avatar->x, avatar->y}), place) << "who aims stays where she is";
        release(way);
        release("RT");
        press("A", 1);
    }
    int read_out(int most = 2000) {  // reads all texts to their end; returns how often the room has changed
        int returns = 0;
        for (int i = 0; i < most; ++i) {
            const RoomName before = ::room();
            step(tap(bit(Button::a)));
            returns += before != ::room();
        }
        ::hold(0);
        return returns;
    }
};
