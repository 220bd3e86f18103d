/*
 * Maps a section or a grade to what belongs to it, and opens the pages of a championship. One
 * table, kSections, joins the two numberings and the request for the top page; AskForTop(),
 * GradeOf() and SectionOf() search it, and each has its own answer for a miss. The other functions
 * fill in builders for the next page: ChooseToWatch() has to wait for a reply first, and
 * SupportTopOf() leaves the opening to its caller.
 */
#include "scenes/championship/Sections.h"

#include "api/PvPChampionship.h"
#include "model/open/Organization.h"
#include "model/open/Shop.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {
namespace {

using namespace HttpRequest::PvPChampionship;

// Gives the Create() of each request class one common signature, so that the table can hold them
// as plain function pointers.
template <class Request>
Ref<RORUR::Http::Request> ask(int eventId) {
    return Request::Create(eventId);
}

constexpr struct Section {
    int type;
    OverallInfo::GradeTypes grade;
    Ref<RORUR::Http::Request> (*askForTop)(int eventId);
} kSections[] = {
    {QualifyPre, OverallInfo::Qualify_Normal, ask<PvPCSQualifyPreTopRequest>},
    {QualifyLast, OverallInfo::Qualify_Final, ask<PvPCSQualifyLastTopRequest>},
    {Playoff, OverallInfo::PlayoffT, ask<PvPCSPlayoffTopRequest>},
    {Final, OverallInfo::FinalT, ask<PvPCSFinalTopRequest>},
};

// Works for both page types because their builders share these field names. opensBracket becomes
// mSkipTROVEX, which makes the page go straight on to the bracket.
template <class Builder>
void open(const SectionTop& top) {
    auto page = New<Builder>();
    page->mEventId = top.eventId;
    page->mSectionType = top.section;
    page->mSkipTROVEX = top.opensBracket;
    page->ChangeScene();
}

}  // namespace

// Callers must test for null: it is the answer for a section without a row.
Ref<RORUR::Http::Request> AskForTop(int section, int eventId) {
    auto* row = std::ranges::find(kSections, section, &Section::type);
    return row == std::end(kSections) ? nullptr : row->askForTop(eventId);
}

OverallInfo::GradeTypes GradeOf(int section) {
    auto* row = std::ranges::find(kSections, section, &Section::type);
    return row == std::end(kSections) ? OverallInfo::Qualify_Normal : row->grade;
}

int SectionOf(int grade) {
    auto* row = std::ranges::find(kSections, grade, &Section::grade);
    return row == std::end(kSections) ? 0 : row->type;
}

void OpenSection(const SectionTop& top) {
    if (top.isExtend) open<ExtendTop::Builder>(top);
    else open<Top::Builder>(top);
}

void OpenShop(int eventId) {
    auto shop = New<Shop::Builder>();
    shop->mtype = Shop::ShopType::Arena;
    shop->mEventID = eventId;
    shop->ChangeScene();
}

void ChooseToWatch(Palvo::Scene::Base& scene, int eventId, bool isExtend) {
    scene.AddIndependentJob(PvPCSFinalTournamentListRequest::Create(eventId), [isExtend](auto reply) {
        auto divisions = New<Watch::DivisionSelectDialog::Builder>();
        divisions->mIsTrovexExtend = isExtend;
        divisions->mTrovexInfo = reply->cs_info;
        divisions->mTournamentInfos = reply->tournament_divinfo_list;
        divisions->AddScene();
    });
}

Ref<Support::Top::Builder> SupportTopOf(int eventId) {
    auto top = New<Support::Top::Builder>();
    top->mEventId = eventId;
    return top;
}

void EditFinalDeck(int eventId) {
    auto team = New<OrganizationTop::Builder>();
    team->mMode = OrganizationTop::DisplayMode::PvPCSFinal;
    team->mTrovexEventId = eventId;
    team->ChangeScene();
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
