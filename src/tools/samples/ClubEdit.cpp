// Samples: what each screen of the club's name, crest and kits needs to be opened on its own.
#include "model/open/ClubEdit.h"
#include "api/TeamEdit.h"
#include "model/features/ClubEditModel.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace Scenes;

static Ref<ClubEditModel> club() { return New<ClubEditModel>(fetch(HttpRequest::TeamEdit::TeamEditTopRequest::Create())); }

SAMPLE(ClubEditEmblem::Builder) { builder.mModel = club(); }
SAMPLE(ClubEditUniformSet::Builder) { builder.mModel = club(); }
SAMPLE(UniformEdit::Builder) { builder.mModel = club(); }
SAMPLE(UniformParts::Builder) { builder.mModel = club(); }

}  // namespace Palvo::Samples
