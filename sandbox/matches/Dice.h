#pragma once

#include <cstdint>
#include <initializer_list>
#include <random>
#include <utility>

namespace sandbox::matches {

// Chance that comes out the same on every machine.
class Dice {
public:
    explicit Dice(uint64_t seed) : mSource(seed) {}
    // From 0 to below 1, with the 24 bits that a float can hold.
    float roll() { return float(mSource() >> 40) / float(1 << 24); }
    bool happens(float chance) { return roll() < chance; }
    float between(float low, float high) { return low + (high - low) * roll(); }
    int below(int count) { return int(roll() * float(count)); }  // a whole number from 0 to count - 1
    // Chooses one of several, each as often as its weight says, and returns its place among them. -1 when all weigh nothing.
    int pick(std::initializer_list<float> weights) { return pick(weights.begin(), int(weights.size())); }
    int pick(const float* weights, int count);
    int pick(const int* weights, int count);
    void shuffle(auto& list) {
        for (int left = int(list.size()); left > 1; --left) std::swap(list[below(left)], list[left - 1]);
    }

private:
    std::mt19937_64 mSource;
};

}  // namespace sandbox::matches
