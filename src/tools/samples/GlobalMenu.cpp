// Samples: what each screen of the global menu needs to be opened on its own.
#include "model/open/GlobalMenu.h"
#include "api/User.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

SAMPLE(GlobalMenu::UserInfo::TitleSetting::Builder) { builder.mResponseCache = fetch(User::UserProfileViewRequest::Create()); }
SAMPLE(GlobalMenu::SubMenu::ClubHistory::Detail::Builder) { builder.mYear = 1; }

}  // namespace Palvo::Samples
