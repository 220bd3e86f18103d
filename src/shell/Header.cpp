#include "ui/ViewBase.h"

namespace DaskExtensions {

void headerTransitionBegins() {}
void headerForgetsView() {}

}  // namespace DaskExtensions
