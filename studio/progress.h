#pragma once
#include <cstdlib>
#include <iostream>
#include <mutex>
#include <string>

// Prints a line such as "42/100 Painting:" at each percent of a long piece of work, if the environment has PROGRESS.
// ninja's lines look the same, and ./play shows both as a bar.
class Progress {
  public:
    Progress(std::string what, double all) : what_(std::move(what)), all_(all) {}  // all: the sum of all calls of add()

    void add(double done) {
        std::lock_guard guard(lock_);
        const int percent = int(100 * (done_ += done) / all_);
        if (!wanted_ || percent == said_) return;
        said_ = percent;
        std::cout << percent << "/100 " << what_ << ":" << std::endl;
    }

  private:
    const bool wanted_ = std::getenv("PROGRESS");
    const std::string what_;
    const double all_;
    double done_ = 0;
    int said_ = 0;
    std::mutex lock_;
};
