#pragma once

#include "api/Request.h"
#include "model/open/Championship.h"

namespace Palvo::Scene {
class Base;
}

// The ways between the hub and the screens of a championship.
namespace Palvo::Scenes::MatchPvP::TROVEX {

Ref<RORUR::Http::Request> AskForTop(int section, int eventId);  // sends the request; none for a section without a top page

// OverallInfo numbers the sections in its own way, as grades.
OverallInfo::GradeTypes GradeOf(int section);
int SectionOf(int grade);

struct SectionTop {
    int eventId, section;
    bool isExtend = false;      // the second championship, whose pages are called Extend…
    bool opensBracket = false;  // shows the bracket of the final at once, and not its top page
};
void OpenSection(const SectionTop& top);
void OpenShop(int eventId);
void ChooseToWatch(Palvo::Scene::Base& scene, int eventId, bool isExtend);
Ref<Support::Top::Builder> SupportTopOf(int eventId);
void EditFinalDeck(int eventId);

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
