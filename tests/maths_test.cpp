#include "runtime/maths.h"

#include <gtest/gtest.h>

#include <bit>
#include <cmath>

#include "runtime/numbers.h"
#include "runtime/random.h"

TEST(Maths, AgreesWithTheSystemToTwelveDigits) {
    Random dice;
    dice.seed(5);
    for (int i = 0; i < 200000; ++i) {
        const double angle = dice.real(-1000, 1000), x = dice.real(-30, 30), y = dice.real(-30, 30), size = std::exp(x);
        ASSERT_NEAR(maths::sin(angle), std::sin(angle), 1e-13) << angle;
        ASSERT_NEAR(maths::cos(angle), std::cos(angle), 1e-13) << angle;
        ASSERT_NEAR(maths::atan2(y, x), std::atan2(y, x), 1e-12) << y << ' ' << x;
        ASSERT_NEAR(maths::exp(x) / size, 1, 1e-14) << x;
        ASSERT_NEAR(maths::log(size), x, 1e-13) << size;
        ASSERT_NEAR(maths::pow(size, 0.37) / std::pow(size, 0.37), 1, 1e-13) << size;
    }
}

// The results must be the same to the last bit. A compiler that fuses or reorders operations would change them, and
// then the same keys would no longer give the same game.
TEST(Maths, GivesTheSameBitsEverywhere) {
    std::uint64_t all = 0;
    const auto mix = [&](double value) { all = (all ^ std::bit_cast<std::uint64_t>(value)) * 1099511628211ULL; };
    for (int i = -2000; i < 2000; ++i) {
        const double x = i * 0.0173;
        mix(maths::sin(x));
        mix(maths::cos(x));
        mix(maths::atan2(x, 1.7 - x));
        mix(maths::exp(x));
        mix(maths::pow(2 + x * x, 0.31));
        const Vec v = along(1.75, i + 2000);
        mix(v.x);
        mix(v.y);
        mix(direction({x, 3 - x}));
    }
    EXPECT_EQ(all, 14817969095848842127u) << "as computed on the first machine";
}

TEST(Maths, VectorsAndSteps) {
    const auto near = [](Vec a, Vec b) { return std::fabs(a.x - b.x) < 1e-12 && std::fabs(a.y - b.y) < 1e-12; };
    EXPECT_EQ(direction({0, 0}), -1);
    EXPECT_EQ(direction({0, -1}), 90);
    EXPECT_EQ(direction({0, 1}), 270);
    EXPECT_LT(direction({1, 1e-18}), 360);
    EXPECT_TRUE(near(with_length({3, 4}, 2), {1.2, 1.6}));
    EXPECT_EQ(cut({3, 4}, 10), (Vec{3, 4}));
    EXPECT_TRUE(near(cut({3, 4}, 2.5), {1.5, 2}));
    EXPECT_EQ(snap(-1, 45), 0);

    double alpha = 0;
    int frames = 0;
    for (; alpha != 1 && frames < 200; ++frames) alpha = step_to(alpha, 1, 0.01);
    EXPECT_EQ(frames, 100) << "it lands exactly, in the hundredth frame";
    EXPECT_DOUBLE_EQ(glide(glide(glide(0, 100, 0.2), 100, 0.2), 100, 0.2), 48.8);
}

TEST(Random, CanBeScriptedAndStaysInItsRange) {
    Random dice;
    dice.seed(1);
    int low = 0, high = 0;
    for (int i = 0; i < 10000; ++i) {
        const int n = dice.whole(-1, 2);
        ASSERT_TRUE(n >= -1 && n <= 2);
        low += n == -1;
        high += n == 2;
        const double r = dice.real(3, 4);
        ASSERT_TRUE(r >= 3 && r <= 4);
    }
    EXPECT_NEAR(low, 2500, 200);
    EXPECT_NEAR(high, 2500, 200);
    dice.script({2, 0, 99});
    EXPECT_EQ(dice.one_of({"a", "b", "c"}), std::string("c"));
    EXPECT_EQ(dice.whole(5, 9), 5);
    EXPECT_EQ(dice.whole(5, 9), 9) << "beyond the end is the last one";
}

TEST(NumbersAsText, ReadBackWhatWasWrittenInAnyLocale) {
    for (const double value : {0.1, 0.30000000000000004, -1e-7, 1e300, 123456789.0})
        EXPECT_EQ(files::number(decimal(value)), value);
    for (const char* wrong : {"", "1,5", "12x", "nan", "inf", "--1"}) EXPECT_EQ(files::number(wrong, 7), 7) << wrong;
}
