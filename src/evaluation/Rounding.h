#pragma once

// Numbers as the evaluations round them.
namespace Palvo {

int Ceil(float value);
int Floor(float value);
int Truncate(float value);

}  // namespace Palvo
