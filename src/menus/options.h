#pragma once

class Painter;

// The page with the options, which opens from the pause menu and from the title screen.
class OptionsPage {
  public:
    explicit OptionsPage(bool on_title) : on_title_(on_title) {}
    void open();
    bool step();  // false: the player has left the options
    void draw(Painter& paint) const;

  private:
    enum class View { list, controls, credits };
    void keep_row();
    void move();
    void read();
    void act();
    void press();
    void turn_volume(double& volume);
    void change_language();
    double cover() const;

    bool on_title_;
    int row_ = 0;
    bool touch_ = false;  // the list has the rows for a touch screen, which are fewer
    View view_ = View::list;
    double credits_y_ = -84;
    int screen_rests_ = 0;  // frames until the player can switch full screen again
    struct {
        int to = 0, frames = 0;
    } change_;  // while the language changes, a picture fades in over the screen, stays and fades out
    static constexpr int up = 20, covered = 30;  // frames in which that picture fades in or out, and stays
};
