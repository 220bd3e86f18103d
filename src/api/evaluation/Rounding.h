#pragma once

// Numbers as the evaluations round them.
namespace Palvo {

int Ceil(float value);
int Floor(float value);
int Truncate(float value);

inline float Avg(int sum, int count) { return count == 0 ? 0 : float(sum) / float(count); }

}  // namespace Palvo
