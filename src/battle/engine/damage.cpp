#include <algorithm>
#include <utility>

#include "battle/engine/ally.h"
#include "battle/engine/frame.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

// How a hit is shown: a panel shows the damage, struck enemies blink, and the fighters recoil, see Bearing.

void show_total(double amount, unsigned struck, bool flashes, bool silent) {
    Turn& turn = battle.turn;
    // The panel opens anew with each hit. Between quick ones it stays open, or it would flicker.
    Total& total = battle.fight.total;
    total = {amount, 0, total.frames < between_flashes ? total.before + total.frames : 0};
    // In an enemy's turn it is the attacked party member who hits back, for example with the thorn ring.
    const Fighter& by = battle.enemy() < 0 ? battle.actor() : battle.victim();
    Bearing& gives = by.bearing();
    gives.give(by.figure());
    double heaviest = 0;
    for (std::size_t slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (amount <= 0 || !foe.it || !(struck >> slot & 1)) continue;
        const double full = std::max(foe.hp, species(foe.id).hp[foe.tier()]), new_loss = foe.bearing.hp.strike(amount);
        foe.bearing.take(by.body(), *foe.it, new_loss, amount < foe.hp ? new_loss / full : 1, turn.weapon);
        gives.recoil.force = std::max(gives.recoil.force, foe.bearing.recoil.force);
        heaviest = std::max(heaviest, foe.bearing.weight);
    }
    gives.weight = heaviest;
    if (!silent) sound("snd_darkshot", thud(heaviest));
    for (std::size_t slot = 0; slot < 3; ++slot) {
        const bool beside = amount > 0 && struck && !(struck >> slot & 1);
        if (beside) battle.foes[slot].bearing.effort.start(gives.recoil.force, -1);
    }
    if (!struck || !flashes) return;
    turn.flash.slots = struck;
    if (turn.flash.frames == 0) turn.flash.frames = 1;
}
void strike_back(int slot, double damage, bool prick) {
    battle.round.splash = 0;  // else the panel would also show what the others lose
    show_total(damage, 1u << slot, !prick, prick);
    battle.foes[slot].hp = std::max(1.0, battle.foes[slot].hp - damage);
}
void tell_power(double power, double damage) {
    for (const std::string& line : {std::string("PWR ZORAR"), decimal(power), std::string("DMG GET"), decimal(damage)})
        log_for_owner(line);
}
void total_frame() {
    if (battle.fight.total.shown()) ++battle.fight.total.frames;
}

// Struck enemies blink three times: red for 6 frames, then normal for 6 frames.
constexpr int half_a_blink = 6, a_blink = 2 * half_a_blink, all_blinks = 3 * a_blink;
// Quick blows let an enemy blink on and on. So he turns deep red three times a second at most, see between_flashes, and
// only once for each of the quick blows. In between he stays pale red.
static std::uint32_t struck_tint(Bearing& of, bool blinks, std::uint32_t before) {
    constexpr std::uint32_t deep = 0x0000ff, pale = 0x6060ff, none = 0xffffff;
    constexpr std::uint64_t second = 60;
    if (!blinks) {
        if (of.pale > 0) --of.pale;
        return of.pale > 0 ? pale : none;
    }
    const bool begins = battle.turn.flash.frames % a_blink == 1 || before == none;
    const bool too_many = of.reds[0] > 0 && frames_run() - of.reds[0] <= second;
    if (of.pale > 0 || (begins && too_many)) of.pale = a_blink;
    if (!begins) return before;
    const bool seen = frames_run() - of.reds[2] <= static_cast<std::uint64_t>(of.frames);  // since the blow
    if (too_many || (of.pale > 0 && seen)) return pale;
    of.reds = {of.reds[1], of.reds[2], frames_run()};
    return deep;
}
void flash_frame() {
    Flash& flash = battle.turn.flash;
    const bool red = flash.frames > 0 && flash.frames <= all_blinks && (flash.frames - 1) % a_blink < half_a_blink;
    for (std::size_t i = 0; i < 3; ++i) {
        Foe& foe = battle.foes[i];
        if (Instance* it = foe.it.get()) it->tint = struck_tint(foe.bearing, red && (flash.slots >> i & 1), it->tint);
    }
    if (flash.frames > 0 && ++flash.frames > all_blinks + 1) flash = {};
}
// While a party member and an enemy face each other in the middle, the others are drawn farther out, to make room.
static void clear_the_stage() {
    if (battle.turn.meets < 0) return;
    constexpr double target = 80, beside_it = 62, apart = 46, partner = 130;
    const double middle = view.x + view.width / 2;
    double free_until = middle + target - beside_it;
    const bool free = aftermath().remains.empty() &&  // otherwise beaten enemies may lie where the others would move
                      battle.foes[battle.turn.meets].up();
    for (const int slot : {2, 0, 1}) {  // from the enemy on the right to the one on the left
        Foe& foe = battle.foes[slot];
        if (!free || slot == battle.turn.meets || !foe.up()) continue;
        foe.bearing.room.x = std::min(0.0, free_until - foe.home.x);
        free_until = foe.home.x + foe.bearing.room.x - apart;
    }
    const Fighter& other = battle.party[battle.hers() ? him : her];
    const int side = other.role().side;
    if (other.here()) other.bearing().room.x = side * std::max(0.0, partner - side * (other.body().x - middle));
}
// While an enemy acts, the other enemies wait at the upper edge of the view. There they are drawn smaller and lower, so
// that the HUD does not hide their heads.
static void stand_back() {
    constexpr double edge = 27, lowest = 56, smallest = 0.6;
    if (battle.enemy() < 0) return;
    for (int slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (slot == battle.enemy() || !foe.it || foe.it->y >= foe.home.y) continue;
        const double high = info(foe.it->sprite).y;
        foe.bearing.size = std::clamp((lowest - edge) / high, smallest, 1.0);
        foe.bearing.room.y = std::max(0.0, view.y + edge + high * foe.bearing.size - foe.it->y);
    }
}
// The page with the items and the panel with the rewards of a victory would hide the heads of the party. Meanwhile the
// party is drawn below them, between the meters. Who lies there has no head to hide, and stays above the meters.
static void stand_below_panels() {
    constexpr double reaches_them = -40, standing = 156, lying = 146;
    const bool victory = battle.place(HudPanel::victory) > 0;  // its panel also hides Dereze's place
    if (!victory && battle.place(HudPanel::items) <= reaches_them) return;
    for (const auto& [who, x] : {std::pair(her, victory ? 89 : 108), std::pair(him, victory ? 129 : 212)}) {
        const BattleActor& body = battle.party[who].body();
        const double y = body.sprite == battle.party[who].role().dying ? lying : standing;
        battle.party[who].bearing().room = {view.x + x - body.x, view.y + y - body.y};
    }
}
// The body of the enemy goes with his attack. He gathers himself while he holds something back, while panels blink and
// just before he throws. If he throws himself, he stretches out as long as he flies.
static void put_effort() {
    Turn& turn = battle.turn;
    const int due = std::exchange(turn.throws_in, Turn::unknown);
    for (int slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (!foe.it) continue;
        const double weight = species(foe.id).weight, moves = foe.it->x - std::exchange(foe.bearing.stood, foe.it->x);
        const int side = battle.victim().body().x < foe.it->x ? -1 : 1;
        bool gathers = false, throws = false;
        if (slot == battle.enemy() && foe.it->visible) {
            constexpr double darts = 3.5;  // px a frame
            throws = due < 0 || (side * moves > darts && std::ranges::count(turn.hazards, foe.it, &Hazard::it));
            for (Held& one : turn.held) throws |= one.leaves();
            std::erase_if(turn.held, [](const Held& one) { return one.over(); });
            gathers = (due >= 0 && due <= Effort::lead(weight)) || turn.danger || !turn.held.empty();
        } else if (slot == battle.enemy()) {
            turn.held.clear();  // something else acts in his place
        }
        foe.bearing.effort.advance(gathers, throws, weight, side, moves);
    }
}
void bearings_frame() {
    put_effort();
    clear_the_stage();
    stand_back();
    stand_below_panels();
    const bool enemies = battle.enemy() >= 0;
    for (int slot = 0; slot < 3; ++slot)
        battle.foes[slot].bearing.advance(battle.foes[slot].hp, enemies && slot != battle.enemy());
    for (const Fighter& one : battle.party) {
        one.bearing().effort.advance(false, false, 1, 0);
        one.bearing().advance(one.stats().hp, enemies && one.who != battle.target);
    }
}
