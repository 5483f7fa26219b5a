#include "items/things.h"

#include <algorithm>
#include <deque>
#include <string>

#include "core/depths.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "runtime/world.h"

static std::vector<const Thing*>& all_things() {
    static std::vector<const Thing*> all;
    return all;
}
std::span<const Thing* const> things() { return all_things(); }
double& Thing::taken() const {
    if (pickup) return game.pickup[pickup];
    if (flag) return ::flag(flag);
    static double never;
    return never = 0;
}

namespace {
struct Lying : Answerer {
    const Thing* it = nullptr;

    void start() override {
        it = *std::ranges::find(all_things(), acts_as(), &Thing::kind);
        takeable = true;
        if (it->still) rate = 0;
        if (it->lies == Thing::solid || it->lies == Thing::on_ground) depth = depths::lying;
        if (it->lies == Thing::on_cliff) depth = depths::on_cliff_above;
        if (it->taken() == 1 || std::ranges::any_of(it->until, has)) destroy(*this);
    }
    void step() override {
        Answerer::step();
        if (it->opened && it->open.holds()) sprite = it->opened;
        if (it->lies == Thing::flat) return;
        if (it->lies == Thing::standing) depth = -y;
        if (it->lies == Thing::bridge) depth = on_her_level() ? 1 : -3000;  // in front of the bridge itself
        if (!on_her_level() && it->lies != Thing::bridge) return;
        if (it->lies == Thing::on_cliff) depth = depths::on_cliff_below;
        stand_solid(*this, body);
        if (it->taken() == 1 && !scene.running() && !(it->talked_about && talking())) leave();
    }
    void draw(Painter& paint) const override {  // an item without a picture is drawn as in the item menu
        const auto& gifts = it->gives.gifts;
        if (sprite || gifts.empty() || gifts.begin()->what != Gift::item) return Instance::draw(paint);
        paint.sprite("spr_items", item_picture(gifts.begin()->which), x - 10, y - 14);
    }
    bool on_her_level() const {
        switch (it->lies) {
            case Thing::on_ground: return game.walk_layer == walk_layers::ground;
            case Thing::on_cliff: return game.walk_layer == walk_layers::upper;
            case Thing::bridge: return on_bridges() || game.suit_on;
            default: return true;
        }
    }
    bool listens() const override {
        // A thing to look at may be invisible, as the map's tiles already show it.
        const bool sight = it->lies == Thing::flat && it->stays();
        return (visible || sight) && it->taken() != 1 && on_her_level() && (it->talks.empty() || it->talks.now());
    }
    void take() {
        chime(it->gives);
        grant(it->gives);
        it->taken() = 1;
        if (it->also) it->also();
    }
    void answer() override {
        if (!it->open.holds()) return it->refuses ? play(it->refuses) : say(it->locked);
        take();
        const Speech* talk = it->talks.now();
        say(it->tells ? it->tells().read() : talk ? talk->pages.read() : words_of(it->gives));
        if (it->lies == Thing::flat && !it->stays()) leave();
    }
};
struct LuckyPrompt : Instance {
    void start() override {
        sprite = settings.language == english ? Sprite("spr_lucky_event_prompt") : Sprite("spr_lucky_event_prompt_2");
    }
    void animation_end() override { destroy(*this); }
};
const Types types{row<LuckyPrompt>("obj_lucky_event_prompt")};
}

Things::Things(std::span<const Thing> list, const char* file) {
    for (const Thing& one : list) {
        all_things().push_back(&one);
        Types({row<Lying>(one.kind)}, file);
    }
}
Lots::Lots(std::span<const Lot> lots) {
    static std::deque<Thing> each;
    for (const Lot& lot : lots)
        for (const int number : lot.numbers) {
            Thing& one = each.emplace_back(lot.each);
            one.kind = Kind::known("obj_" + std::to_string(number) + "_" + lot.name);
            one.pickup = number;
            Things{{&one, 1}};
        }
}
