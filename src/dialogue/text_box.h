#pragma once
#include <string>
#include <vector>

#include "dialogue/pages.h"
#include "runtime/instance.h"

// Opens the text box with these pages, unless another talk is open. Every clock of the game stands still while the
// text box is open. `frees`: closing it lets the player move the heroine again.
void talk(const std::vector<Page>& pages, bool frees = false);
inline void talk(Pages pages, bool frees = false, Sprite speaker = {}) { talk(pages.read(speaker), frees); }
void tell(int text, bool frees = true);  // one page without a speaker
bool talking();
void hush();  // closes the text box at once; does not free the heroine

struct TextBox : Instance {
    std::vector<Page> pages;
    bool frees = false;
    bool unseen = false;  // the speakers need not be in the picture: the scene shows something else
    int page = 0, option = 0;

    bool opens(int text) const { return page_age_ == 0 && pages[page].text == text; }
    bool opened(int frames) const { return page_age_ == frames; }  // the current page, that many frames ago
    void begin(const std::vector<Page>& what, bool frees_player);
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;

    bool asks() const;                                                // the page offers options
    bool complete() const;                                            // all letters that fit into the box are shown
    std::vector<std::string> seen() const;                            // the lines, as far as they are typed
    std::string says() const;                                         // the whole text of the page, or its options
    static std::vector<std::string> lines(const std::string& words);  // `words` broken into lines as in the box
    static constexpr int most_lines = 3;
    static constexpr double text_width = 212;

  private:
    void show(int next);
    void fill();  // starts to show as many lines as fit; the rest of the page comes with the next press
    void turn();
    void close();
    void type();
    void complete_page();

    std::vector<std::string> lines_;
    bool parted_ = false;               // the page was too long, and its first lines are read and removed
    std::u32string letters_;            // the letters of `lines_`, and the codes that are still to come
    std::size_t typed_ = 0, room_ = 0;  // how many letters are shown, and how many fit into the box
    int pause_ = 0, held_ = 0, age_ = 0, page_age_ = 0;
    Sprite speaker_, before_;
    double speaker_x_ = 0, before_x_ = 0;
};
extern const The<TextBox> text_box;
