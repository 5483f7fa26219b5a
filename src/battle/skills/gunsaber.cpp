#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"

// The heroine dashes to the enemy, slashes and leaps back. She slashes again if the player presses the arrow in time.
static Script<> gunsaber(Ally& a) {
    BattleActor& me = a.actor();
    co_await dash(a);
    shake();
    a.hit(a.power);
    co_await leap_back(a);
    co_await ready_again(a);
    const int right = co_await ask(SecondHit{});
    if (right) {
        a.meet();
        me.rate = 1;
        co_await reaches(me, 2);
        shake();
        voice(rng.one_of({spoken::hyah, spoken::other_hyah}));
        a.hit(a.power);
        co_await reaches(me, 7);
    } else {
        sound("snd_negative");
    }
    a.go_home();
}
static const Skills rows{
    {.who = her, .number = hers::gunsaber, .voice = "bva_gunsaber", .weapon = Weapon::saber, .play = gunsaber}};
