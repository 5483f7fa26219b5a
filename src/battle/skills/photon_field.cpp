#include "battle/skills/moves.h"
#include "runtime/random.h"
#include "runtime/world.h"

// Waves of light rise in three columns: the first wave in all three, the second in two of them, the third in one, both
// chosen at random. The enemy stands in the middle column, so a wave without that column does no damage.
static constexpr double column = 43;

static Handle rise(const Ally& a, int wave, unsigned columns) {
    sound("snd_photonfield");
    const Instance& at = a.target();
    Handle beam;
    for (int i = 0; i < 3; ++i) {
        if (!(columns >> i & 1)) continue;
        const double x = at.x + column * (i - 1);
        beam = create("obj_photonfield_skill", x, at.y - 8, -1111);
        create(wave == 1 ? Kind("obj_photonfield_target_green") : Kind("obj_photonfield_target"), x, at.y - 8, 10);
    }
    return beam;
}
static Script<> photon_field(Ally& a) {
    constexpr unsigned two[] = {0b011, 0b110, 0b101}, one[] = {0b001, 0b010, 0b100}, middle = 0b010;
    co_await frames(59);
    const unsigned second = rng.one_of(two), third = rng.one_of(one), waves[] = {0b111, second, third};
    Blow blow;
    Handle beam;
    for (int wave = 0; wave < 3; ++wave) {
        beam = rise(a, wave, waves[wave]);
        co_await frames(90);
        destroy_all("obj_photonfield_target");
        destroy_all("obj_photonfield_target_green");
        sound("snd_sparks");
        shake();
        if (waves[wave] & middle) a.add(blow, a.power);
        if (wave < 2) co_await frames(10);
    }
    co_await reaches(beam, 41);
    a.take(blow);
}
static const Skills rows{{.who = him,
                          .number = his::photon_field,
                          .aim = Aim::staged,
                          .stage = {"spr_dereze_stance"},
                          .voice = "nva_photonfield",
                          .recovery = 75,
                          .play = photon_field}};
