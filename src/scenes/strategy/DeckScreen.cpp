/*
 * Gives the deck screens their common steps and layout. Preparing a screen ensures that there is a
 * shared working copy of the decks, which a change of a player's lock in the detail scene later
 * updates. Changes go to the server as jobs of the scene, and each reply is put into the model
 * before the caller goes on.
 */
#include "scenes/strategy/DeckScreen.h"

#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/Menu.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "model/open/Development.h"
#include "model/squad/DeckCall.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "scenes/organization/DeckEdits.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "widgets/EvalRader.h"

namespace Palvo::Scenes::Strategy {

using namespace engine::kit;

void PrepareDeckScreen(Palvo::Scene::Base& scene, const OrganizationModel& model) {
    if (!Context2::IsCurrentBgStarChallengeBg()) scene.SetSceneBG("bg_organization.png");
    // A copy that exists already is kept as it is, even if this model has other lists.
    if (!OrganizationTempDeckData::Instance())  // a new one makes itself the instance
        New<OrganizationTempDeckData>(model.Data->deck_list, model.Data->all_player_detail_list);
}

void OpenEvaluationOnTap(Organization::EvalRader& rader, const Ref<OrganizationModel>& model) {
    // Graph, score and type are read at the tap, so they are the ones shown then.
    rader.mOnClick = bind(&rader,
        [&rader, model] { Organization::OpenEvaluation(*model, rader.evalGraph(), rader.gradeScore(), rader.graphType()); });
}

void OpenPlayerDetail(const OrganizationModel& model, const OrganizationModel::Card& player) {
    if (!player) return;
    auto detail = New<AthleteDevelopmentTop2pt2::Builder>();
    detail->mPlayerDetail = player;
    detail->mUniformSettingGroup = model.mUniformSettingGroup;
    detail->mOwnPlayerDetailKeyLockCb = [](const OrganizationModel::Card& locked) {
        // The instance is looked up when the lock changes, as it may be gone by then.
        if (auto& decks = OrganizationTempDeckData::Instance()) decks->UpdatePlayerDetailKeyLock(locked);
    };
    detail->ChangeScene();
}

// The coroutine holds its own reference to the model while it waits, but only the pointer to
// sceneId, whose text must last until the guide is cleared.
Routine PlayGuideOf(Ref<OrganizationModel> model, const char* sceneId, Palvo::Base::Drama::onRequest request) {
    co_await PlayGuide(model->GetGameGuide(sceneId), request);
    model->ClearGameGuide(sceneId);
}

void SendChange(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, const Change& change) {
    // Nothing is sent for a room's result, and done isn't called either.
    if (model->mDisplayMode == OrganizationTop::DisplayMode::PvPRoomResult) return;
    scene.AddIndependentJob(
        DeckCall(model->mDisplayMode, change.call, change.eventId),
        [model, done = change.done](auto reply) {
            model->SetResponse(reply);
            done();
        },
        Organization::AfterRefusal(scene, model->mDisplayMode));
}

Node& titledPage(Node& root, const engine::ElementBase& title, const engine::ElementBase* besideTitle) {
    veil(root);
    Node& all = page(root);
    Node& line = titleLine(all, title);
    if (besideTitle) put(line, *besideTitle);
    return all;
}

void fillRest(const engine::ElementBase& element) {
    constexpr float kBeforeItGrows = 300;
    room(*element.node(), {.height = kBeforeItGrows, .growX = 1, .growY = 1});
}

void buttonRow(Node& page, std::initializer_list<const engine::ElementBase*> buttons) {
    Node& line = row(box(page));
    for (auto* button : buttons) {
        put(line, *button);
        // The buttons share spare width equally, but keep their height.
        room(*button->node(), {.width = 160, .height = kControl, .minHeight = kControl, .growX = 1, .growY = 0});
    }
}

}  // namespace Palvo::Scenes::Strategy
