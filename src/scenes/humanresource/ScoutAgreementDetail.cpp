// Asks before a player is signed or borrowed.
#include "api/ByMode.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "api/Tutorial.h"
#include "api/ZIzavHumanRsrc.h"
#include "api/ZIzavTutorial.h"
#include "model/ReplyModel.h"
#include "model/Tutorial.h"
#include "model/open/Development.h"
#include "scenes/humanresource/AgreementView.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Achievement.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::ScoutAgreementDetail {
namespace {

using namespace HttpRequest;
namespace MainTutorial = Base::Tutorial::Manager;
namespace SecondTutorial = Base::Tutorial::ZIzav::Manager;

// Shows one player with his terms and waits for the user to agree. If the builder holds
// mScoutPlayer, the scout button sends a request chosen by career and tutorial, leaves the reply
// and the player's details in the builder of ScoutSelection, if that is the previous scene, and
// closes the window. Without mScoutPlayer the window works from mDetail and mCost and sends no
// request itself: the button closes it with the caller's mContractBtnCb.
struct View : AgreementView {
    ELEMENT(PlayerDetailShield, mShield);
    void Dress() override { DressAround(mShield); }
};

// The main tutorial is tested before the career, or the line below would take its turn whenever
// the main career is on. The second tutorial is asked about only outside the main career. There
// the player is named by list_idx as well, and the request outside the tutorial leaves `scout`
// unused.
Ref<RORUR::Http::Request> execRequest(int scout, const SSvScoutPlayer& player) {
    if (MainTutorial::IsTutorial()) return Tutorial::TutorialHRPlayerScoutExecRequest::Create(scout, player.lineup_id);
    if (GameMode::isMainCareer()) return HumanRsrc::HRPlayerScoutExecRequest::Create(scout, player.lineup_id);
    if (!SecondTutorial::IsTutorial())
        return ZIzavHumanRsrc::ZIzavHRPlayerScoutExecRequest::Create(player.lineup_id, player.list_idx);
    return ZIzavTutorial::ZIzavTutorialHRPlayerScoutExecRequest::Create(
        {.id = scout, .luid = player.lineup_id, .idx = player.list_idx});
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mBkBtn->onClick = bind(this, &Scene::Close);
        if (auto& candidate = mBuilder->mScoutPlayer) {
            // A candidate may come without a cost, and the number then passed on is 0.
            ShowPlayer(candidate->player_detail, Staff::Price(candidate->cost), candidate->cost ? candidate->cost->num : 0);
            mView->mScoutBtn->onClick = bind(this, &Scene::OnScoutBtnClick);
        } else {  // the second career borrows a player, and its own screen sees to that
            int cost = mBuilder->mCost ? mBuilder->mCost->zizav_coin : 0;
            ShowPlayer(mBuilder->mDetail, Staff::CoinTag() + Staff::CostText(cost), cost);
            mView->mScoutBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mContractBtnCb); });
        }
    }

    // Serves both branches of Show. It is a template because the details come from different
    // fields there, and all it asks of them is a name, a salary and a PopulateData that takes
    // them.
    template <class Player>
    void ShowPlayer(const Ref<Player>& player, const String& price, int cost) {
        mView->mShield->PopulateData(player);
        mView->mShield->SetTouchable(false);
        mView->ShowTerms(player->name, price, cost);
        if (!GameMode::isMainCareer()) mView->ShowSalary(player->salary);
        mView->mDetailBtn->onClick = bind(this, &Scene::OnDetailBtnClick);
    }

    void OnDetailBtnClick() {
        using namespace AthleteDevelopmentTop2pt2;
        // Declared with the base type, so that the kit can be set below for either kind of
        // builder.
        Ref<AthleteDevelopmentTop2pt2::Builder> hub;
        if (mBuilder->mScoutPlayer) {  // he is nobody's player yet
            hub = New<DetailDisplayBuilder>();
            hub->mPlayerDetailDisp = mBuilder->mScoutPlayer->player_detail;
        } else {
            hub = New<AthleteDevelopmentTop2pt2::Builder>();
            hub->mPlayerDetail = mBuilder->mDetail;
        }
        // The same kit goes into both slots, so whichever of the two the next page takes, it gets
        // this one. Without a kit the group stays as the builder made it.
        if (auto& kit = mBuilder->mUniform) {
            hub->mUniformSettingGroup.mDefault = kit;
            hub->mUniformSettingGroup.mGk = kit;
        }
        hub->ChangeScene();
    }

    // Bound by Show only when the builder has a candidate, which is why mScoutPlayer isn't tested
    // here. mScout has to be set along with him, since its id is read without a test too.
    void OnScoutBtnClick() {
        auto candidate = mBuilder->mScoutPlayer;
        // The list of items that the user has is left out: only the server knows it.
        if (candidate->cost && !HasEnufResources({}, candidate->cost)) return;

        AddIndependentJob(execRequest(mBuilder->mScout->scout_id, *candidate),
            [this, candidate](auto reply) {
                // Whichever of the four requests was sent, its reply is read as this one type, so
                // the list has to deal with only one.
                auto result = ReplyAs<HumanRsrc::HRPlayerScoutExecResponse>(reply);
                if (Staff::IsAnyTutorial()) HandToTutorial(reply);
                else Palvo::Base::Achievement::Manager::Report(result->achievement_list);

                // Has to happen before Close: the list takes both values out of its builder in
                // OnResumeScene. If another screen opened this window, nothing is handed over.
                if (auto* list = BuilderFromPreviousScene<ScoutSelection::Builder>()) {
                    list->mOneTimeRsltResponse = result;
                    list->mOneTimeRsltDetail = candidate->player_detail;
                }
                Close();
            },
            {.stays = true});
    }

    // Called only during a tutorial, so if it isn't the main one, it must be the second career's.
    static void HandToTutorial(const Ref<wire::Record>& reply) {
        ApplyReply(*reply, Money::CountedUp);
        // Both tutorials send their stories in a field of this name.
        auto skits = ReplyAs<Tutorial::TutorialHRPlayerScoutExecResponse>(reply)->tutorial_skit_list;
        if (MainTutorial::IsTutorial()) MainTutorial::SetSkits(skits);
        else SecondTutorial::SetSkits(skits);
    }
};

SCREEN("Prefabs/HumanResources/win_scout_agreement_details")

}  // namespace
}  // namespace Palvo::Scenes::ScoutAgreementDetail
