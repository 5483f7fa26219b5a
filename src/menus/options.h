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
    void move();
    void read();
    void act();
    void press();
    void turn_volume(double& volume);

    bool on_title_;
    int row_ = 0;
    bool asked_ = false;  // whether to leave what is not saved
    View view_ = View::list;
    double credits_y_ = -84;
};
