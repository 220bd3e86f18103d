// Samples: what each screen of the title, consent and maintenance needs to be opened on its own.
#include "model/open/Start.h"
#include "engine/T.h"
#include "scenes/start/Consent.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace Scenes;

SAMPLE(AgreementConfirmWindow::Builder) { builder.info = T("gamestart_title_agreement_changed_window_info"); }

// The window asks for the age in the language of the country. French needs the most room.
SAMPLE(Agegate::Builder) {
    builder.title = "VEUILLEZ INDIQUER VOTRE ÂGE";
    builder.ages = {"(Touchez ici pour sélectionner votre âge)", "15", "16"};
}

}  // namespace Palvo::Samples
