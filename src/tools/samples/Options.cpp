#include "model/open/Options.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace Scenes;

SAMPLE(OptionLanguage::Builder) { builder.mBackFlag = true; }

}  // namespace Palvo::Samples
