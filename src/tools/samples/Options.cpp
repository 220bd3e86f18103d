// Samples: what each screen of the settings needs to be opened on its own.
#include "model/open/Options.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace Scenes;

SAMPLE(OptionLanguage::Builder) { builder.mBackFlag = true; }

}  // namespace Palvo::Samples
