#pragma once
#include <string>
#include <vector>

#include "dialogue/pages.h"
#include "runtime/instance.h"

// The one window in which everybody talks. Every clock of the game stands still while it exists.
// Opens nothing while another talk is open. `frees`: closing it gives the heroine back to the player.
void talk(const std::vector<Page>& pages, bool frees = false);
inline void talk(Pages pages, bool frees = false, Sprite speaker = {}) { talk(pages.read(speaker), frees); }
void tell(int text, bool frees = true);  // one page without a speaker
bool talking();
void hush();  // closes it at once

struct TextBox : Instance {
    std::vector<Page> pages;
    bool frees = false;
    bool unseen = false;  // those who speak: the scene shows something else
    int page = 0, option = 0;

    bool opens(int text) const { return page_age_ == 0 && pages[page].text == text; }
    bool opened(int frames) const { return page_age_ == frames; }  // this page, so long ago
    void begin(const std::vector<Page>& what, bool frees_player);
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;

    bool asks() const;                                                // the page offers options
    bool complete() const;                                            // all letters are there
    std::vector<std::string> seen() const;                            // the lines, as far as they are typed
    std::string says() const;                                         // the whole page, or what there is to choose
    static std::vector<std::string> lines(const std::string& words);  // as the box breaks them
    static constexpr int most_lines = 3;
    static constexpr double text_width = 212;

  private:
    void show(int next);
    void fill();  // with as many lines as there is room for; the rest of the page comes with the next press
    void turn();
    void close();
    void type();
    void complete_page();

    std::vector<std::string> lines_;
    bool parted_ = false;               // some of them have been read
    std::u32string letters_;            // of all lines, with the codes still in
    std::size_t typed_ = 0, room_ = 0;  // letters that can be seen; that there is room for, without codes
    int pause_ = 0, held_ = 0, age_ = 0, page_age_ = 0;
    Sprite speaker_, before_;
    double speaker_x_ = 0, before_x_ = 0;
};
extern const The<TextBox> text_box;
