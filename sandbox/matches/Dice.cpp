#include "sandbox/matches/Dice.h"

#include <vector>

namespace sandbox::matches {

int Dice::pick(const float* weights, int count) {
    float sum = 0;
    for (int i = 0; i < count; ++i) sum += weights[i];
    float at = roll() * sum;
    int last = -1;
    for (int i = 0; i < count; ++i) {
        if (weights[i] <= 0) continue;
        last = i;
        if (at < weights[i]) return i;
        at -= weights[i];
    }
    return last;  // by rounding, `at` may lie a little beyond the sum
}

int Dice::pick(const int* weights, int count) {
    std::vector<float> same(weights, weights + count);
    return pick(same.data(), count);
}

}  // namespace sandbox::matches
