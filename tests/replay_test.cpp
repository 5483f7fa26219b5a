#include <fstream>

#include "driver/run_file.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/sound.h"
#include "support.h"

namespace {
// Plays a few minutes of a new game with random keys. Returns the state of the game in every tenth frame. watched: the
// game also paints and plays sounds, which must change nothing.
std::vector<std::uint64_t> play(bool watched) {
    Playthrough driver(7);
    Painter painter;
    if (watched) open_speaker();
    driver.until("room", "titlescreen", 600);
    driver.frames(30);
    Random fingers;
    fingers.seed(3);
    std::vector<std::uint64_t> hashes;
    for (int i = 0; i < 350; ++i) {
        const std::string key = fingers.one_of({"UP", "DOWN", "LEFT", "RIGHT", "A", "A", "B", "X"});
        driver.hold(key);
        const int frames = fingers.whole(1, 30);
        for (int f = 0; f < frames; ++f) {
            driver.frames(1);
            if (watched && f % 7 == 0) draw_frame(painter);
        }
        driver.release(key);
        hashes.push_back(driver.hash());
    }
    close_speaker();
    return hashes;
}
}

TEST(Replay, IsTheSameWatchedOrNotAndTheSecondTime) {
    ::setenv("ALSOFT_DRIVERS", "null", 0);
    const auto alone = play(false), seen = play(true), again = play(false);
    const auto parted = std::ranges::mismatch(alone, seen).in1 - alone.begin();
    EXPECT_EQ(parted, std::ssize(alone)) << "painted, it is another game";
    EXPECT_EQ(std::ranges::mismatch(alone, again).in1 - alone.begin(), std::ssize(alone))
        << "the first game left something behind";
    EXPECT_GT(std::ranges::count_if(
                  alone, [last = std::uint64_t{}](auto hash) mutable { return std::exchange(last, hash) != hash; }),
              250);
}

TEST(RunFiles, NeedAFolderForTheirSavedGames) {
    const auto without_one = [] {
        return ::setenv("TMPDIR", "/nowhere", 1) == 0 && !play_run_file("/dev/null").empty();
    };
    EXPECT_EQ(apart(without_one), 0);
}

TEST(RunFiles, StopAtTheFirstLineThatFails) {
    Stage stage;
    const auto file = stage.storage() / "story.run";
    const auto play_lines = [&](const std::string& lines) {
        std::ofstream(file) << lines;
        std::string problem = play_run_file(file);
        return problem.substr(std::min(problem.size(), file.string().size() + (problem.empty() ? 0 : 1)));
    };
    const std::string saved = (stage.storage() / "kept.sav").string();
    EXPECT_EQ(play_lines("room rm_39_prison 392 272\nset story 60\nset bytes 7\nkeep " + saved + "\nseed 2\nresume " +
                         saved + "\nexpect bytes 7\nexpect room rm_39_prison\nexpect x 392\n"),
              "")
        << "a saved game is handed on";
    struct Case {
        const char *lines, *problem;
    };
    const Case cases[] = {
        {"# nothing but words\n\nwait 3\nexpect room rm_start_transition\n", ""},
        {"room rm_39_prison 300 300\nset story 60\nexpect story 60 # a remark\nexpect bytes 1\n",
         "4: expected bytes 1, it is 0"},
        {"wait\n", "1: missing: the frames"},
        {"wait soon\n", "1: soon is no number"},
        {"dance\n", "1: no such command: dance"},
        {"press SMILE\n", "1: no such key: SMILE"},
        {"room nowhere 1 1\n", "1: no such room: nowhere"},
        {"set weather 1\n", "1: nothing to set: weather"},
        {"set story soon\n", "1: soon is no number"},
        {"expect weather 0\n", "1: no such state: weather"},
        {"until room rm_39_prison 5\n", "1: room did not become rm_39_prison in 5 frames: it is rm_start_transition"},
        {"go nobody\n", "1: no such type: nobody"},
        {"fight badly\n", "1: no such player: badly (careless, stubborn, average, good, curious)"},
    };
    for (const Case& c : cases) {
        const std::string problem = play_lines(c.lines);
        EXPECT_EQ(problem.substr(0, problem.find("; there is")), c.problem) << c.lines;
    }
}
