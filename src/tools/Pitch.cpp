// A team on its pitch, with all that belongs to it: drag players onto others, switch what their icons tell, open the windows.
#include "api/Deck.h"
#include "api/Player.h"
#include "api/Views.h"
#include "model/ext/Assistant.h"
#include "model/open/Organization.h"
#include "model/sort/GetSortList.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/DeckInfo.h"
#include "shell/scene/Screen.h"
#include "widgets/pitch/Field.h"
#include "widgets/pitch/FormationEyeCatch.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes::Organization;
using Palvo::OrganizationModel, Palvo::OrganizationTempDeckData, Palvo::TempDeck;

namespace {

struct Builder : Page<"pitch"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(TeamInfoButtons, mTeamInfo, top);
    ELEMENT(Field, mField);
    ELEMENT(FormationEyeCatch, mEyeCatch);
    ELEMENT(Button, mModeBtn, text("cards_mode"));
    ELEMENT(Button, mAutoBtn, text("organization_top_auto_assign_title"));
    ELEMENT(Button, mAbilityBtn, text("pitch_abilities"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mField->mIconDrag = bind(this, &Scene::Drag);
        // A tap on a player shows whom his abilities reach, and one on the lawn ends that.
        mView->mField->mIconClick = bind(this, [this](FieldPlayerIcon& icon) { mView->mField->ShowReach(&icon); });
        mView->mField->mFieldClick = bind(this, [this] { mView->mField->StopAbilities(); });
        mView->mField->mOpenBenchWindow = bind(this, [this] { mView->mField->SetBenchWindow(bench(), mModel, Field::Look()); });

        mView->mModeBtn->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
        mView->mAutoBtn->onClick = bind(this, &Scene::OpenAuto);
        mView->mAbilityBtn->onClick = bind(this, &Scene::PlayAbilities);

        mView->mTeamInfo->mOnPreset = bind(this, &Scene::OpenPresets);
        mView->mTeamInfo->mOnCopy = bind(this, &Scene::OpenCopy);
        mView->mTeamInfo->mDeckInfo->mOnRader = bind(this, &Scene::OpenEvaluation);

        // In the game this button leads to the strategy. Here it is the way to the one window that could not be tried otherwise:
        // that in which the star challenge fills a deck.
        mView->mTeamInfo->mDeckInfo->mHasSettingBtn = true;
        mView->mTeamInfo->mDeckInfo->mOnSetting = opens<AutoAssignDialog::StarChallenge::Builder>();

        AddIndependentJob(Team::TeamTopRequest::Create(), [this](auto reply) {
            mModel = New<OrganizationModel>(reply, OrganizationModel::DisplayMode::OrgTop);
            mModel->Observers += bind(this, [this](OrganizationModel&) { Refresh(); });
            Refresh(kDrops);
        });
    }

    // The deck as it is being changed.
    Ref<TempDeck> draft() const { return OrganizationTempDeckData::Instance()->GetTempDeck(mModel->ActiveDeck()->deck_idx); }
    Field::Cards bench() const {
        constexpr int kLastStarter = 11;
        return draft()->GetPlayerDetailList().where([](auto& card) { return card->pos_idx > kLastStarter; });
    }

    static constexpr bool kDrops = true;  // the icons fall into their places
    void Refresh(bool drops = false) {
        mView->mField->UpdatePosition(mModel->ActiveDeck(), mModel, {.showsBadges = true, .drops = drops});
        mView->mTeamInfo->mDeckInfo->Show(DeckInfo::Of(*draft()));
        mView->mTeamInfo->SetDecks(mModel->Data->deck_list.size(), mModel->Data->active_deck_idx, bind(this, [this](int deck) {
            mModel->Data->active_deck_idx = deck;
            Refresh(kDrops);
        }));
    }

    // While a player is held over another one, the radar shows how the team would be. Once he is let go, they change places.
    void Drag(FieldPlayerIcon& icon, Field::DragState state, FieldPlayerIcon* over) {
        if (state == Field::DragState::End) {
            if (over) draft()->ChangePlayer(icon.GetDetailData(), over->GetDetailData());
            return Refresh();
        }

        auto& info = *mView->mTeamInfo->mDeckInfo;
        if (!over) return info.CompareRader(nullptr);
        auto trial = draft()->TryPlayer(icon.GetDetailData(), over->GetDetailData()).team;
        info.CompareRader(&trial.graph, trial.teamScore);
    }

    void PlayAbilities() {
        mView->mField->PlayCombinations();
        mView->mField->PlayAreaAnimation();
        auto reaching = mView->mField->SetArea();  // only asks, despite its name: which area abilities reach somebody
        if (reaching) return mView->mEyeCatch->SetupSummary(reaching);
        mView->mEyeCatch->SetupSummary(ExtExtractCombinationInfo(draft()->GetFieldDetails(), mModel->ActiveDeck()->tactics_id));
    }

    // ---- Windows

    void OpenEvaluation() {
        auto team = draft()->CalcTeamEvalGraph();
        constexpr int kUsualScale = 0;  // an EvalRader::GraphType
        Palvo::Scenes::Organization::OpenEvaluation(*mModel, team.graph, team.teamScore, kUsualScale);
    }

    void OpenPresets() {
        auto builder = New<Top::PresetSettingDialog::Builder>();
        builder->mModel = mModel;
        builder->AddScene();
    }

    void OpenCopy() {
        auto builder = New<Top::DeckCopyDialog::Builder>();
        builder->mModel = mModel;
        builder->mOnChosen = bind(this, [this](Top::DeckCopyDialog::Choice choice) {
            auto& members = choice.reply->bench_player_detail_list;  // the whole deck, despite the name
            constexpr int kPlanA = 0;
            // Nothing is copied here: the chosen deck is only shown. SetEnemy() shows any team that can't be rearranged.
            mView->mField->SetEnemy(members, choice.reply->deck->pos_list.get(kPlanA));
        });
        builder->AddScene();
    }

    void OpenAuto() {
        auto builder = New<AutoAssignDialog::Builder>();
        builder->allPlayerDetails = mModel->Data->all_player_detail_list;

        builder->mActCb = bind(this, [this](int order) {
            int deck = mModel->ActiveDeck()->deck_idx;
            auto [rarity, tactics, country, club] = Palvo::GetAutoAssignRequest(Palvo::Scenes::Shared::Match::SceneMode::Normal);
            AddIndependentJob(Team::TeamOrderAutoSetRequest::Create({.deck_idx = deck,
                                  .order_type = order,
                                  .target = AutoAssignDialog::Target(),
                                  .rarity = rarity,
                                  .tactics = tactics,
                                  .country = country,
                                  .club = club}),
                [this](auto reply) { mModel->SetResponse(reply); });
        });

        builder->AddScene();
    }

    Ref<OrganizationModel> mModel;
};

SCREEN("Tools/pitch", .top = Header::NoTop, .footer = false)

}  // namespace
