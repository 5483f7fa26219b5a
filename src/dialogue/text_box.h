#pragma once
#include <string>
#include <vector>

#include "dialogue/pages.h"
#include "runtime/instance.h"

// Opens the text box with these pages, unless it is open already. The rest of the game stands still while it is open.
// `frees`: when the text box closes, the player can move the heroine again.
void talk(const std::vector<Page>& pages, bool frees = false);
inline void talk(Pages pages, bool frees = false, Sprite speaker = {}) { talk(pages.read(speaker), frees); }
void tell(int text, bool frees = true);  // opens the text box with one page, without a speaker
bool talking();
void hush();  // closes the text box at once, but does not let the player move the heroine again

struct TextBox : Instance {
    std::vector<Page> pages;
    bool frees = false;
    // True: the speakers may be outside of the picture, because the scene shows something else.
    bool unseen = false;
    int page = 0, option = 0;

    bool opens(int text) const { return page_age_ == 0 && pages[page].text == text; }
    bool opened(int frames) const { return page_age_ == frames; }  // the current page opened `frames` frames ago
    // The current page opened in this frame. The first one counts as opened a frame later, see begin().
    bool turned() const { return age_ == 0 || (page_age_ == 0 && (age_ > 1 || page > 0)); }
    void begin(const std::vector<Page>& what, bool frees_player);
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;

    bool asks() const;                                                // the current page offers options
    bool complete() const;                                            // all letters that fit into the box are shown
    std::vector<std::string> seen() const;                            // the lines, as far as their letters are shown
    std::string says() const;                                         // the whole text of the page, or its options
    int said() const { return gone_ + static_cast<int>(typed_); }     // letters of it that have been shown
    static std::vector<std::string> lines(const std::string& words);  // `words` broken into lines as in the box
    static constexpr int most_lines = 3;
    static constexpr double text_width = 212;

  private:
    void show(int next);
    void fill();  // starts to type the lines that fit into the box; a press of A then shows the other lines
    void turn();
    void close();
    void flash();
    void type();
    void complete_page();

    std::vector<std::string> lines_;
    bool parted_ = false;               // the page is too long for the box, and its first lines are gone already
    std::u32string letters_;            // the letters of `lines_`, with codes such as @P that are not yet carried out
    std::size_t typed_ = 0, room_ = 0;  // how many letters are shown, and how many fit into the box
    int gone_ = 0;                      // letters of the page that have left the box again
    int pause_ = 0, held_ = 0, age_ = 0, page_age_ = 0;
    int flashed_ = 0;  // `age_` at the last flash; 0: none
    Sprite speaker_, before_;
    double speaker_x_ = 0, before_x_ = 0;
};
extern const The<TextBox> text_box;
