#pragma once

#include "shell/Header.h"

namespace Palvo::HttpRequest::Common {
struct HomeResponse;
}
namespace RORUR::Scene {
class Base;
}

// Where the header leads to.
namespace Palvo::Navigation {

void GoTo(Header::Facilities tab);  // asks the screen whether it can be left; the menu opens and closes over it
void GoTo(const char* sceneId);     // unless that screen is open, or another one is coming
// Changes the screen once the window in front and the page below it agree: they may have something to save.
void Leave(const Callback<>& change);

// What the server has told the home screen, or none when `scene` is another screen.
// Defined upstairs, in scenes/home/HomeReply.cpp.
Ref<HttpRequest::Common::HomeResponse> homeReplyOf(RORUR::Scene::Base* scene);

}  // namespace Palvo::Navigation
