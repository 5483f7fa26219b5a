#pragma once

class Painter;

// The options, in the pause menu and on the title.
class OptionsPage {
  public:
    explicit OptionsPage(bool on_title) : on_title_(on_title) {}
    void open();
    bool step();  // false: the player has left it
    void draw(Painter& paint) const;

  private:
    enum class View { list, controls, credits };
    enum class Change { none, covers, waits, clears };
    void move();
    void read();
    void act();
    void press();
    void switch_screen();
    void turn_volume(double& volume);
    void change_language();

    bool on_title_;
    int row_ = 0;
    View view_ = View::list;
    double credits_y_ = -84;
    int screen_rest_ = 0;  // the window needs a moment after each change
    Change change_ = Change::none;
    double cover_ = 0;
    int held_ = 0, language_ = 0;
};
