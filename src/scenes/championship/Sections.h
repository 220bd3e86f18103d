#pragma once

#include "api/Request.h"
#include "model/open/Championship.h"

namespace Palvo::Scene {
class Base;
}

// The ways between the hub and the screens of a championship.
namespace Palvo::Scenes::MatchPvP::TROVEX {

// Asks the server for the top page of a section; none if it has no such page.
Ref<RORUR::Http::Request> AskForTop(int section, int eventId);

// OverallInfo numbers the sections in its own way, as grades.
OverallInfo::GradeTypes GradeOf(int section);  // while clubs still enter, there is no grade yet: gives the first one
int SectionOf(int grade);

struct SectionTop {
    int eventId, section;
    bool isExtend = false;      // the second championship, whose pages are called Extend…
    bool opensBracket = false;  // shows the bracket of the final at once, and not its top page
};
void OpenSection(const SectionTop& top);
void OpenShop(int eventId);
// The user chooses a division, to see its final.
void ChooseToWatch(Palvo::Scene::Base& scene, int eventId, bool isExtend = false);
Ref<Support::Top::Builder> SupportTopOf(int eventId);  // the page on which the user votes for a team of the final
void EditFinalDeck(int eventId);

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
