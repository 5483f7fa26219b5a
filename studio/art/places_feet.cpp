// What lies at the feet of things: grass at a post, cables at a machine. content/tiles/README.md says where it is used.
#include <algorithm>
#include <string>

#include "places_kit.h"

namespace {
// The letters in the pixel art below. d k: the floor's dark and darkest tone; l: its light tone; D K L: the same, but the
// floor shows through; p q r: plants, their light and dark tone; s t u: stone; e E f: wood and straw; m o: metal.
Picture::Key colour(char letter, Colour c) { return {letter, c}; }
Key key(const Place& p) {
    const Colour deep = p.floor.dark == lighter(p.floor.dark, -1) ? night1 : lighter(p.floor.dark, -1);
    return {colour('d', p.floor.dark),
            colour('k', deep),
            colour('l', p.floor.light),
            colour('D', thin(night1, 0.16)),
            colour('K', thin(deep, 0.5)),
            colour('L', thin(p.floor.light, 0.5)),
            colour('p', p.plant),
            colour('q', lighter(p.plant)),
            colour('r', lighter(p.plant, -1)),
            colour('s', p.stone),
            colour('t', lighter(p.stone)),
            colour('u', lighter(p.stone, -1)),
            colour('e', earth3),
            colour('E', earth4),
            colour('f', earth2),
            colour('m', steel3),
            colour('o', steel1),
            colour('i', lighter(p.glow, -1))};
}

using Art = std::string_view;
// All are drawn as they lie to the left of a thing. The last six columns lie below it.
constexpr Art tufts =
    "                q    q\n"
    "            q  qp q  pq\n"
    "      q   q pq pp pq pp\n"
    " q   qp q pqpp pprpp ppq\n"
    " pq  ppqp pprpqpprpprprp\n"
    " rpDDrprrprrprrprrprrprrp\n"
    "  DDDDrrDDrrDrrDDrrDrrDDD\n"
    "      DDDDDDDDDDDDDDDD";
constexpr Art blades =
    "             q\n"
    "    q    q   pq q\n"
    "    pq  qp q pp pq\n"
    "  q pp  pprp prpprp\n"
    "  rDrpDDrprrDrrprrp\n"
    "   DDDDDDrrDDDrrDDDD\n"
    "        DDDDDDDDD";
constexpr Art clump =
    "           q\n"
    "      q    p  q\n"
    "    q p  q pq p  q\n"
    "    pqpp ppprpp qp\n"
    "  D  rprprrprrprpr\n"
    "   DDDrrDDrrDDrrDDD";
constexpr Art creeper =
    "                q  p\n"
    " p  q     qp  p rq pq\n"
    "  qrp  q  rp qrpprprp\n"
    "   r DDrpDDDrDDrDDrDDr\n"
    "        DDDDDDDDDDDD";
constexpr Art tuft =
    "   q   q\n"
    " q p q pq\n"
    " ppqpp pp\n"
    "DrprprprrD\n"
    "  DDDDDDD";
constexpr Art sprout =
    "  q\n"
    "  p q\n"
    "qrpqp\n"
    " prrpD\n"
    "  DDD";
constexpr Art gravel =
    "        DDDDDDDDDD\n"
    "  ts  DDDtsDDDDDDDD\n"
    " DuuDDDDtssuDDDDDDDD\n"
    "DDDDDDDDsuuDDtsDDDDD\n"
    " DDtDDDDDDDDDuuDDDD\n"
    "    DDDDDDDDDDDD\n"
    "  u       t";
constexpr Art pebbles =
    "   DDDDDDD\n"
    " tsDDDDDDDD\n"
    " uDDDDtsDDD\n"
    "   DDDuuDD\n"
    " t";
constexpr Art leaves =
    "          qp\n"
    "    p  DDDDrDDDD\n"
    "   rr DDqpDDDDpDDD\n"
    " q   DDDDrrDqpDDDDD\n"
    "  p  DDpDDDDDrDDDDD\n"
    "      DDDDDqDDDDD\n"
    "   qp    DDDD\n"
    "    r";
constexpr Art leaf =
    "   DDDDDD\n"
    " qpDDpDDDD\n"
    "  rDDDrDDD\n"
    "    DDDDD\n"
    "  p";
constexpr Art cable =
    "          kkkkk\n"
    "        kk     kk\n"
    "ooo    kD       DkkkK\n"
    "omokkkkD            D\n"
    "oookDDD\n"
    " DDD";
constexpr Art oil =
    "         KKKKKKKKK\n"
    "     KKKKKKKKKKKKKK\n"
    "  KKKKllKKKKKKKKKKKK\n"
    " KKKllKKKKKKKKKKKKKK\n"
    "   KKKKKKKKKKKKKKKK\n"
    "        KKKKKKK\n"
    "  KK\n"
    "  K";
constexpr Art cables =
    "            kkkkk\n"
    "kkk       kkD    kkkk\n"
    "  Dkkk  kkD\n"
    "     Dkkk\n"
    "   kkkD  kkk     kkkk\n"
    " kkD       DkkkkkD\n"
    " D";
constexpr Art scuffs =
    "     DDDDDDD\n"
    "\n"
    "  DDDDDD\n"
    "      DDDDD";
constexpr Art boards =
    "             EEee\n"
    "        EEEEEeeeff\n"
    "   EEEEEeeeefffDDD\n"
    "   eeefffffDDDDDDD\n"
    "  DffDDDEEEEEEEDDD\n"
    "    DDDDeeeeeeefDD\n"
    "        DDDDDDDD";
constexpr Art straw =
    "      E    E   E\n"
    "   E   EeDEeD EeDD\n"
    "    eEDeEEDeEEeDDDD\n"
    " EEeDeEeDEEeDeEeDDD\n"
    "   DEeDDeDDEeDDeDD\n"
    "  E    e    E";
constexpr Art splinters =
    "     EE\n"
    " e   DeeDD\n"
    "  eDDDDDDDD\n"
    "    DEeDD";
constexpr Art rubble =
    "            DDDDDD\n"
    "      ts  DDtssDDDD\n"
    "  D  tssuDDtsssuDDDD\n"
    " ts  suuDDDsssuuDDDD\n"
    "DuuDDDDDtsDDuuuDDDDD\n"
    "  DDDDDDuuDDDDDDDD\n"
    "   t     DDDDD";
constexpr Art cracks =
    "               kk\n"
    "      k     kkkD\n"
    "  kk   k kkkD\n"
    "    kkkkkD\n"
    "   kD   Dkk\n"
    "  k        kkk";
constexpr Art dust =
    "       LLLLLLLLLL\n"
    "   LLLLLLLLLLLLLLLL\n"
    " LLLLLLLLtLLLLLLLLLL\n"
    "    LLLLLLLLLLLLLLL\n"
    "  L     LLLLLLL";
constexpr Art puddle =
    "        DDDDDDDDDDD\n"
    "   DDDDDDDDDDDDDDDDDD\n"
    " DDDDllllDDDDDDDDDDDD\n"
    "DDDDDDDDDDDDlllDDDDDD\n"
    "  DDDDDDDDDDDDDDDDDD\n"
    "       DDDDDDDDDD\n"
    "  DD";
constexpr Art drops =
    "    DDDDDD\n"
    "  DDDlDDDDD\n"
    "    DDDDDD\n"
    " D";
constexpr Art traces =
    "iiiiiiiiii\n"
    "         i\n"
    " iii     iiiiiiiiiii\n"
    " iiiiii\n"
    " iii  i\n"
    "      iiiiiiiiiiiiii";
constexpr Art trace =
    "iiiii\n"
    "    i\n"
    "    iiiiii";

constexpr Art screws =
    "     DDDDDDDD\n"
    "  DDDmDDDDDDDDD\n"
    " DDDDoDDDDDmoDDDD\n"
    "   DDDDDoDDDDDDD\n"
    "       DDDDD";
constexpr Art paper =
    "      llll\n"
    "  DDDlllldDDDDD\n"
    " DDDDllllDDDDlDD\n"
    "   DDDdddDDDD\n"
    "      DDDDD";

constexpr Art hose =
    "kkkkkkkkkkkkkkkkkkkkkkkkkkkkkkkk\n"
    "KKKKKKKKKKKKKKKKKKKKKKKKKKKKKKKK";

struct Heaps {
    std::vector<Art> large, small;
    Art between = {};
};
// For each kind of thing, in the order of the rows.
std::vector<Heaps> heaps_of(const Place& place) {
    const auto has = [&](std::string_view word) { return place.litter.find(word) != std::string::npos; };
    if (has("node")) return std::vector<Heaps>(7, {{traces}, {trace}});
    const bool grows = has("tuft") || has("weed") || has("moss"), stony = has("gravel") || has("rubble");
    const bool built = !stony && !grows;
    return {built   ? Heaps{{cable, dust, scuffs}, {scuffs}}
            : grows ? Heaps{{tufts, clump, creeper, gravel, blades}, {tuft, sprout}}
                    : Heaps{{gravel}, {pebbles}},
            grows ? Heaps{{creeper, leaves, clump, blades, leaves}, {sprout, tuft}} : Heaps{{leaves}, {leaf}},
            {{cable, oil, cables}, {scuffs, drops}, hose},
            built ? Heaps{{scuffs}, {scuffs}} : Heaps{{straw, boards}, {splinters}},
            built   ? Heaps{{dust, cracks}, {scuffs}}
            : grows ? Heaps{{clump, rubble, blades, creeper, gravel}, {tuft, pebbles}}
                    : Heaps{{rubble, cracks, gravel}, {pebbles}},
            {{puddle}, {drops}},
            {{scuffs, dust}, {scuffs}}};
}

int width_of(Art art) {
    int across = 0, x = 0;
    for (const char c : art) {
        x = c == '\n' ? 0 : x + 1;
        across = std::max(across, x);
    }
    return across;
}

// What lies in corners where nobody goes: a heap with a smaller one beside it.
void draw_left_lying(Picture& set, const Place& place) {
    using namespace tile_rows::piece;
    const auto has = [&](std::string_view word) { return place.litter.find(word) != std::string::npos; };
    if (has("node")) return;
    std::vector<Art> large, small;
    const auto add = [&](std::string_view word, std::initializer_list<Art> heaps, Art crumbs) {
        if (!has(word)) return;
        large.insert(large.end(), heaps);
        small.push_back(crumbs);
    };
    if (!place.name.starts_with("interior")) add("leaf", {leaves}, leaf);  // people sweep their homes
    add("tuft", {clump, creeper}, tuft);
    add("weed", {blades}, sprout);
    add("gravel", {gravel}, pebbles);
    add("rubble", {gravel, rubble}, pebbles);
    add("screw", {screws}, scuffs);
    add("paper", {paper}, scuffs);
    add("dust", {dust}, scuffs);
    const Key colours = key(place);
    Dice dice(place.name + " left lying");
    for (int i = 0; i < lying; ++i) {
        Picture heap(wide, high);
        const Art first = large[std::size_t(i) % large.size()],
                  second = small[std::size_t(dice.pick(int(small.size())))];
        const int right = wide - width_of(second);
        // One by one, because a compiler may work out arguments in any order.
        const int behind = dice.pick(8), aside = dice.pick(2) ? dice.pick(4) : right - dice.pick(4);
        heap.rows(aside, behind, second, colours);
        const int before = 3 + dice.pick(5), x = dice.pick(wide - width_of(first) + 1);
        heap.rows(x, before, first, colours);
        set.paste(heap, i % in_a_row * wide, (tile_rows::left_lying + i / in_a_row) * high);
    }
}
}

// The ground round all feet: a little darker, and worn where it is natural. Nothing on boards.
static void draw_bed(Picture& set, const Place& place) {
    constexpr int top = tile_rows::beds * 16;
    Dice dice(place.name + " bed");
    if (place.name.starts_with("interior")) return;
    set.rect(0, top, 256, 16, thin(night1, 0.09));
    for (int i = 0; i < (place.foot ? 400 : 100); ++i) {
        const int x = dice.pick(256), y = dice.pick(16), wide = 1 + dice.pick(4);
        set.rect(x, top + y, wide, 1, thin(night1, 0.2));
    }
}

void draw_feet(Picture& set, const Place& place) {
    draw_bed(set, place);
    draw_left_lying(set, place);
    using namespace tile_rows::piece;
    int y = tile_rows::feet * 16;
    const Key colours = key(place);
    for (const Heaps& heaps : heaps_of(place)) {
        const auto lay = [&](int column, Art art) {
            constexpr int below = 6;  // px of it that lie under the thing
            const int lines = 1 + static_cast<int>(std::ranges::count(art, '\n'));
            set.rows(column * wide + corner + below - width_of(art), y + stands - lines / 2, art, colours);
        };
        for (int i = 0; i < much; ++i) lay(i, heaps.large[std::size_t(i) % heaps.large.size()]);
        for (int i = 0; i < little; ++i) lay(much + i, heaps.small[std::size_t(i) % heaps.small.size()]);
        set.rows(linked * wide, y + stands, heaps.between, colours);
        y += 16;
    }
}
