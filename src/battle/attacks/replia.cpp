#include "battle/attacks/common.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Replia glides up to the party member, sometimes circles once, and lashes out. Only a shield raised in time helps.
Script<> serpents_tail(Attacker& t) {
    static constexpr Tiers<Sprite> lash = "spr_replia_attack", side = "spr_replia_side_idle";
    Enemy& snake = t.self();
    const Vec at{t.target().x, t.target().y};
    const bool round = rng.one_of({false, true, true});
    sound("snd_alt_appear");
    int since = 0;
    const auto leave_image = [&] {
        if (++since < t.by(std::array{8, 6, 6})) return;
        since = 0;
        Instance& image = *create("obj_particle_replia", snake.x, snake.y, snake.depth + 99);
        image.pose(snake.sprite, snake.frame, 0);
        image.alpha = 0.6;
    };
    co_await until([&] {
        leave_image();
        const double share = t.by(std::array{0.1, 0.2, 0.3});
        snake.x = glide(snake.x, at.x + 48, share);
        snake.y = glide(snake.y, at.y + 12, share);
        return snake.x <= at.x + 49;
    });
    snake.x = at.x + 48;
    snake.y = at.y + 12;
    if (round) {
        sound("snd_alt_appear");
        constexpr Vec corners[] = {{96, -12}, {144, 12}, {96, 36}, {48, 12}};  // of Replia's circle, px from the member
        const double speed = t.by(std::array{1, 2, 2});
        for (const Vec& corner : corners) {
            const Vec to{at.x + corner.x, at.y + corner.y};
            co_await until([&] {
                leave_image();
                snake.x = step_to(snake.x, to.x, 2 * speed);
                snake.y = step_to(snake.y, to.y, speed);
                return snake.x == to.x;
            });
            if (&corner == &corners[1]) sound("snd_alt_appear");
        }
    }
    sound("snd_notice");
    t.cue();
    snake.pose(t.by(lash), 0, 1);
    t.danger(snake, {.live = {7, 10}});
    co_await reaches(snake, 7);
    shake();
    sound("snd_synth_laser_2");
    co_await reaches(snake, 15);
    t.calm();
    t.new_wave();
    snake.pose(t.by(side), 0, 1);
    co_await until([&] {
        snake.x = glide(snake.x, t.own_tile().x, 0.2);
        snake.y = glide(snake.y, t.own_tile().y, 0.2);
        return snake.x >= t.own_tile().x - 1;
    });
    co_await frames(45);
}
const Attacks rows{
    {.name = "serpents tail", .power = {70, 140, 210}, .side = "spr_replia_side_idle", .play = serpents_tail}};
}
