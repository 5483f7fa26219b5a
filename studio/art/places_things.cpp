// Small things: what lies on the floor of a place, what hangs on its walls.
#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "places_kit.h"

namespace {
// The letters in the pixel art below. l d k: the floor's light, dark and darkest tone; p q r: plants, their light and
// dark tone; s t u: stone; g h i: lamps; a b c: the place's own colour; m n o: metal; w: white; x: black; e f: rust.
Key key(const Place& p) {
    const Colour deep = p.floor.dark == lighter(p.floor.dark, -1) ? night1 : lighter(p.floor.dark, -1);
    Key result{{'l', p.floor.light}, {'d', p.floor.dark}, {'k', deep},   {'m', steel3}, {'n', steel4},
               {'o', steel1},        {'w', steel5},       {'x', night1}, {'e', earth3}, {'f', earth2}};
    const auto add = [&](const char* three, Colour c) {
        result.push_back({three[0], c});
        result.push_back({three[1], lighter(c)});
        result.push_back({three[2], lighter(c, -1)});
    };
    add("pqr", p.plant);
    add("stu", p.stone);
    add("ghi", p.glow);
    add("abc", p.accent);
    return result;
}

struct Scrap {
    std::string_view name, art;
};
constexpr Scrap scraps[] = {
    {"pebble", " ss\nstsu\n uu"},
    {"pebbles", " ts\n suu\n\n      ts\n  ts   u\n   u"},
    {"stone", "  ttss\n tssssu\n sssssuu\n  uuuuu\n   dddd"},
    {"gravel", "t   s\n   u   t\n s    u\n     s\nu  t"},
    {"rubble", " tts     ts\n ssuu    suu\n  uu  ts\n      su"},
    {"tuft", "q  q  q\npq pq p\n prprpr\n  rrr"},
    {"grass", "  q\nq p  q\np pq p q\nrprrprpr"},
    {"sprout", "q q\n p"},
    {"weed", "qp   pq\n ppqpp\npprpr pp\n  r"},
    {"moss", "  ppqq\n pppppqq\nppprrppp\n  rr  rr"},
    {"leaf", " qp\nqppr\n rr"},
    {"leaves", "qp     p\n rr   qr\n\n   qpp\n    rr"},
    {"flower", " w\nwgw\n w\n r\n pr"},
    {"flowers", "aa    w\nac   wgw\n r  a w\n r cac r\n    c"},
    {"crack", "kk\n kk\n  kkk\n    kk\n    k kk\n   k   k"},
    {"split", "      k\n    kk\n  kkk\n kk k\nk    k\n      k"},
    {"chip", "ddd\n dd\n  d"},
    {"scratch", "dddddddd\n\n  dddddddd"},
    {"dust", " llllll\n   lllll"},
    {"stain", "   ddddd\n ddddddddd\ndddddddddd\n  ddddddd\n     dd"},
    {"puddle", "   ggggg\n gghhhggggg\ngggggggggggg\n gggggghhggg\n    iiiii"},
    {"screw", "nm\nmo"},
    {"bolts", "nm\nmo     nm\n       mo\n   nm\n   mo"},
    {"cable", " mmm\nm   m    mm\n    m  m\n     mm\n     oo"},
    {"plate", "nnnnnnnnn\nnmmmmmmmo\nnmommmomo\nnmmmmmmmo\nooooooooo"},
    {"grille", "kkkkkkkkkkk\nkmkmkmkmkmk\nkokokokokok\nkokokokokok\nkkkkkkkkkkk"},
    {"spark", " h\nhwh\n h"},
    {"sparks", "h\n     h\n\n  w\n        h"},
    {"shard", "   g\n  gi\n  gii\n giik\n gik\n  k"},
    {"shards", "  g\n gi     g\n gik   gi\n  k    ik\n    g"},
    {"crystal", "   g   g\n  gik gik\n  gik gik\n ggik gik\n giiikgik\n  kkkkkk"},
    {"shell", "  nm\n nmnm\nnmnmno\n nmno\n  oo"},
    {"star", "   a\n   b\naabbaa\n  bab\n aa aa\n a   a"},
    {"wood", "eeeeeeeee\n fffffffff"},
    {"paper", " nnnnn\n nmmmn\nnnnnnn\nnmmmn\nddddd"},  // can be read wherever it lies, so it must be seen
    {"bone", "nn     n\nnmmmmmmnn\nnn     m"},
    {"ring", "   gggg\n gg    gg\ng        g\ng        g\n gg    gg\n   gggg"},
    {"rune", "  gggg\n  g  g\ngggg g\ng    g\ng gggg\n  g"},
    {"node", " ggg\ngghgg\nghwhg\ngghgg\n ggg"},
    {"bits", "gg  g\n\n g gg  g\n\n   g gg"},
    {"frame",
     "iiiiiiiiiii\ni         i\ni         i\ni         i\ni         i\ni         i\ni         i\ni         i\ni        "
     " i\ni         i\niiiiiiiiiii"},
    {"corner", "           i\n           i\n           i\n           i\niiiiiiiiiiii"},
    {"bottle", "  qq\n  pp\n qppr\n qppr\n prrr"},
    {"can", " nnn\nnaaam\nnaaam\n ooo"},
    {"feet", "dd\ndd\n d  dd\n    dd\n     d"},
    {"hay", " h  gg\nghggh\n  ighgg\n gi  ig"},
    {"ash", "  kkk\n kk kkk\n   kkkk"},
    {"rust", "ffff\n feef\n  ff"},
    {"mist", "  hhhhhhh\nhhhhhhhhhhhh\n   hhhhhh"},
    {"crumb", "t\n  s"},
};

// A thing on a wall, 16 x 32 pixels. It leaves the wall's light top line and its foot free.
struct Wall {
    Picture p{16, 32};
    const Place& place;
    void box(int x, int y, int w, int h, Colour edge, Colour inside) {
        p.rect(x, y, w, h, edge);
        p.rect(x + 1, y + 1, w - 2, h - 2, inside);
    }
    void art(int x, int y, std::string_view rows) { p.rows(x, y, rows, key(place)); }
};

void window(Wall& w, int x, int y, int wide, int high, bool lit) {
    const Colour glass = lit ? w.place.glow : night3, frame = lighter(w.place.frame, -1);
    w.box(x, y, wide, high, frame, glass);
    w.p.rect(x + 1, y + 1, wide - 2, 3, lighter(glass, -1));
    w.p.rect(x + 2, y + 2, wide / 2 - 2, high / 2 - 2, lighter(glass));
    w.p.rect(x + wide / 2, y, 1, high, frame);
    w.p.rect(x, y + high / 2, wide, 1, frame);
    w.p.rect(x - 1, y + high, wide + 2, 1, w.place.frame);
    w.p.rect(x - 1, y + high + 1, wide + 2, 1, frame);
}

struct Hung {
    std::string_view name;
    void (*draw)(Wall&);
};
const Hung hung[] = {
    {"window", [](Wall& w) { window(w, 1, 7, 14, 14, true); }},
    {"dark_window", [](Wall& w) { window(w, 1, 7, 14, 14, false); }},
    {"small_window", [](Wall& w) { window(w, 3, 8, 10, 11, true); }},
    {"porthole",
     [](Wall& w) {
         w.art(2, 7,
               "   nnnnnn\n  nxxxxxxm\n "
               "nxgggggiim\nnxghhggggixm\nnxhhgggggixm\nnxhgggggiixm\nnxgggggiiixm\nnxggggiiiixm\n mxggiiiixm\n  "
               "mxxxxxxm\n   mmmmmm");
     }},
    {"lantern",
     [](Wall& w) {
         w.art(4, 5,
               " xxxxxx\nxoooooox\n xxxxxx\n  xoox\n xxxxxx\nxaaaaaax\n xhhggx\n xhhggx\n xhgggx\n xgggix\n "
               "xgiiix\nxooooox\n xxxxx");
     }},
    {"lamp",
     [](Wall& w) { w.art(4, 8, "   xx\n  xmox\n xxxxxx\nxmmmmoox\nxxxxxxxx\n xhwhgx\n xhhhgx\n xhhggx\n  xxxx"); }},
    {"strip",
     [](Wall& w) {
         w.art(5, 5,
               "xxxxxx\nxnmmox\nxmhhox\nxmwhox\nxmwhox\nxmwhox\nxmwhox\nxmhhox\nxmhhox\nxmhgox\nxmhgox\nxmhgox\nxmhgox"
               "\nxmggox\nxmggox\nxmggox\nxmgiox\nxmoooo\nxxxxxx");
     }},
    {"light_bar", [](Wall& w) { w.art(0, 9, " xxxxxxxxxxxxxx\nxmhhhhwwhhhhhhox\nxmgggghhggggggox\n xxxxxxxxxxxxxx"); }},
    {"torch",
     [](Wall& w) {
         w.art(5, 5, "  g\n gh\n ghg\nghhg\nghwhg\ngwwhg\n ghg\nxxxxx\nxpprx\n xrx\n xpx\n xrx\n xpx\n  x");
     }},
    {"glow_crystal",
     [](Wall& w) {
         w.art(3, 7, "    xx\n   xhgx\n xxxhgix\nxhgxhgix\nxhgihggix\nxhgihggix\n xgihggix\n xxhggix\n  xxxxx");
     }},
    {"pipe",
     [](Wall& w) {
         w.p.rect(5, 1, 6, 30, night1);
         w.p.rect(6, 1, 4, 30, w.place.pipe);
         w.p.rect(6, 1, 1, 30, lighter(w.place.pipe));
         w.p.rect(9, 1, 1, 30, lighter(w.place.pipe, -1));
         for (int y : {7, 22}) {
             w.box(4, y, 8, 4, night1, w.place.pipe);
             w.p.rect(5, y + 1, 6, 1, lighter(w.place.pipe));
         }
     }},
    {"long_pipe",
     [](Wall& w) {
         w.p.rect(0, 5, 16, 6, night1);
         w.p.rect(0, 6, 16, 4, w.place.pipe);
         w.p.rect(0, 6, 16, 1, lighter(w.place.pipe));
         w.p.rect(0, 9, 16, 1, lighter(w.place.pipe, -1));
         w.box(5, 4, 5, 8, night1, w.place.pipe);
         w.p.rect(6, 5, 1, 6, lighter(w.place.pipe));
     }},
    {"cables",
     [](Wall& w) {
         for (int i = 0; i < 3; ++i) {
             const Colour c = i == 0 ? w.place.accent : i == 1 ? night4 : steel1;
             for (int x = 0; x < 16; ++x) {
                 const int y = 6 + i * 3 + x * (15 - x) / 14;
                 w.p.dot(x, y, c);
                 w.p.dot(x, y + 1, lighter(c, -1));
             }
         }
     }},
    {"vine",
     [](Wall& w) {
         w.art(2, 1,
               "ppqpppppqpp\nrprpprprrpr\n p rpp   p\n r  pq   r\n    rp  pq\n   qp   rp\n   rpp   p\n    rq  qp\n    "
               "p   r\n   pr\n   qp\n    r\n    p");
     }},
    {"ivy",
     [](Wall& w) {
         w.art(0, 1,
               "pqppppqpppppqppp\nrpprpqpprpqpprpp\n pr ppr  pp  pr\n r  rp   rpq  r\n     q    rp\n    pp    pr\n    "
               "rp   qp\n     r   rp\n          r");
     }},
    {"hooks",
     [](Wall& w) {
         w.art(1, 6,
               "xxxxxxxxxxxxxx\nxpqpppppqpppprx\nxxxxxxxxxxxxxx\n  m   m    m\n  m   m    m\n mm  aaa   gg\n     aac  "
               "gggg\n     acc  gigg\n      c    ii");
     }},
    {"sign",
     [](Wall& w) {
         w.art(1, 6,
               "xxxxxxxxxxxxxx\nxpqqqqqqqqqqpx\nxqhhhhhhhhhhrx\nxqhhaaaahhhhrx\nxqhaaaaaahhhrx\nxqhhaaaahhhhrx\nxqhhhaa"
               "hhhhhrx\nxphhhhhhhhhhrx\nxprrrrrrrrrrrx\nxxxxxxxxxxxxxx");
     }},
    {"board",
     [](Wall& w) {
         w.art(1, 5,
               "xxxxxxxxxxxxxx\nxpppppppppppprx\nxpwwwrrrrhhhrrx\nxpwnwrwwrhhhrrx\nxpwwwrwwrhhhrrx\nxpwnwrwwrrrrrrx\nxp"
               "wwwrrrrwwwwrx\nxprrrrrrrwnnwrx\nxprhhhhrrwwwwrx\nxprhhhhrrrrrrrx\nxprrrrrrrrrrrrx\nxxxxxxxxxxxxxx");
     }},
    {"banner",
     [](Wall& w) {
         w.art(2, 2,
               "xxxxxxxxxxxx\nxghhhhhhhhgx\nxxxxxxxxxxxx\n xbaaaaaacx\n xbaaaaaacx\n xbaahhaacx\n xbahaahacx\n "
               "xbhaaaahcx\n xbaahhaacx\n xbahaahacx\n xbhaaaahcx\n xbaaaaaacx\n xbaahhaacx\n xbaaaaaacx\n "
               "xxbaaaacxx\n  xxbaacxx\n   xxacxx\n    xxxx");
     }},
    {"picture",
     [](Wall& w) {
         w.art(2, 6,
               "xxxxxxxxxxxx\nxhggggggggix\nxgwwwwwwwwix\nxgwwhhwwwwix\nxgwwhhwwwwix\nxgwwwwaawwix\nxgwwwaaaawix\nxgcca"
               "aaaacix\nxgccccccccix\nxgiiiiiiiiix\nxxxxxxxxxxxx");
     }},
    {"screen",
     [](Wall& w) {
         w.art(1, 6,
               "xxxxxxxxxxxxxx\nxnnnnnnnnnnnmx\nxnxxxxxxxxxxox\nxnxhhhhhxxxxox\nxnxxxxxxxxxxox\nxnxggggggggxox\nxnxxxxx"
               "xxxxxox\nxnxgggggxxxxox\nxnxxxxxxxxxxox\nxmoooooohhaaox\nxxxxxxxxxxxxxx");
     }},
    {"emblem",
     [](Wall& w) {
         w.art(2, 7,
               "   xxxxxx\n xxbaaaacxx\n xbaahhaacx\nxbaahaahaacx\nxbahahhahacx\nxbahahhahacx\nxbaahaahaacx\n "
               "xbaahhaacx\n xxaaaaccxx\n   xxxxxx");
     }},
    {"carving",
     [](Wall& w) {
         w.art(2, 7,
               "uuuuuuuuuuut\nu    uu    t\nu   u  u   t\nu  u uu u  t\nu  u uu u  t\nu   u  u   t\nu    uu    t\nu "
               "uuuuuuuu t\nu   u  u   t\nuttttttttttt");
     }},
    {"crack",
     [](Wall& w) {
         const Colour c = lighter(w.place.face.dark, -1);
         int x = 8;
         Dice dice(w.place.name + "crack");
         for (int y = 2; y < 21; ++y) {
             w.p.dot(x, y, c);
             x += dice.pick(3) - 1;
             w.p.dot(x, y, c);
         }
         for (int i = 1; i < 5; ++i) w.p.dot(8 + i, 8 + i / 2, c);
     }},
    {"hole",
     [](Wall& w) {
         const Tones t = w.place.face;
         w.p.rows(3, 9, "  dddd\n dxxxxd\ndxxxxxxl\ndxxxxxxl\n dxxxxl\n  llll",
                  {{'d', lighter(t.dark, -1)}, {'x', night1}, {'l', t.light}});
     }},
    {"moss", [](Wall& w) { w.art(1, 1, "pppqpppppqppp\nrppppqpprpppr\n rpr ppp  rpr\n  r   rp   r\n       r"); }},
    {"low_moss",
     [](Wall& w) { w.art(0, 24, "    q      q\n  qppq   qppp\n pppppqqpppppp\npppprpppprppppp\nrprrrrprrrrprrr"); }},
    {"vent",
     [](Wall& w) {
         w.art(2, 8,
               "xxxxxxxxxxxx\nxnnnnnnnnnmx\nxmxxxxxxxxox\nxmoooooooomx\nxmxxxxxxxxox\nxmoooooooomx\nxmxxxxxxxxox\nxmooo"
               "oooooox\nxxxxxxxxxxxx");
     }},
    {"rust",
     [](Wall& w) {
         w.p.rows(4, 2, "aaa    aa\naba    ab\n ba     b\n b      b\n bb     b\n  b\n  b\n  b",
                  {{'a', earth3}, {'b', earth2}});
     }},
    {"drip", [](Wall& w) { w.art(4, 2, "iii  ii\n gi   g\n g    g\n h    h\n g\n g\n\n h"); }},
};
}

void draw_litter(Picture& set, const Place& place) {
    std::istringstream words(place.litter);
    const Key colours = key(place);
    std::string word;
    for (int column = 0; words >> word; ++column) {
        const auto scrap = std::find_if(std::begin(scraps), std::end(scraps), [&](auto& s) { return s.name == word; });
        if (scrap == std::end(scraps))
            throw std::runtime_error(place.name + ": nothing lies about that is called " + word);
        int wide = 0, high = 1, x = 0;
        for (const char c : scrap->art) {
            if (c == '\n') {
                x = 0;
                ++high;
            } else {
                wide = std::max(wide, ++x);
            }
        }
        set.rows(column * 16 + (16 - wide) / 2, tile_rows::scatter * 16 + (16 - high) / 2, scrap->art, colours);
    }
}

void draw_hung(Picture& set, const Place& place) {
    std::istringstream words(place.hung);
    std::string word;
    for (int column = 0; words >> word; ++column) {
        const auto thing = std::find_if(std::begin(hung), std::end(hung), [&](auto& h) { return h.name == word; });
        if (thing == std::end(hung))
            throw std::runtime_error(place.name + ": nothing hangs there that is called " + word);
        Wall wall{Picture(16, 32), place};
        thing->draw(wall);
        set.paste(wall.p, column * 16, tile_rows::on_faces * 16);
    }
}
