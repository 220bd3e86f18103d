// What the organisation screen does with the whole deck.
#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/Follow.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/PvPChampionship.h"
#include "api/ResCode.h"
#include "api/Tournament.h"
#include "api/Views.h"
#include "model/open/Friends.h"
#include "model/open/Growth.h"
#include "model/open/Nurture.h"
#include "model/open/Season.h"
#include "model/open/SquadNumbers.h"
#include "model/sort/GetSortList.h"
#include "model/squad/DeckCall.h"
#include "model/squad/DeckSelectionData.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/organization/OrganizationTop.h"
#include "shell/Context.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace HttpRequest::Team;
using namespace Organization;
using enum DisplayMode;
using PALVO::Server::Define::GameDef;

// ---- The server chooses

void Scene::OnClickAutoSelect() {
    constexpr const char* kDialog = AutoAssignDialog::Builder::kSceneId;
    bool isFirstTime = !mHasAskedAuto;
    mHasAskedAuto = true;

    // Two guides come with the team: one for the window, and one for the line-up that the staff then fills. They are told the
    // first time, unless a lesson has already set two guides of its own.
    if (isFirstTime && !mGuideAutoSelect && !mGuideMenuFooter) {
        mGuideAutoSelect = mModel->GetGameGuide(kDialog);
        mModel->ClearGameGuide(kDialog);
        mGuideMenuFooter = mModel->Data->guide_combo_order_auto_03;
    }

    AddSceneAutoAssignDialog();
}

void Scene::AddSceneAutoAssignDialog() {
    Callback<int> fillLineUp = bind(this, [this](int orderType) {
        Callback<> send = bind(this, [this, orderType] { ExecAutoSelectConfirm(orderType); });
        CheckMemberChange(send);  // saves the line-up first
    });

    if (mModel->IsStarChanllengeDispMode()) {
        auto dialog = New<AutoAssignDialog::StarChallenge::Builder>();
        dialog->mActCb = bind(this, [fillLineUp](int orderType) {
            QuickDialog2Btn(
                T("organization_top_auto_assign_w_check"), unbound([fillLineUp, orderType] { fillLineUp(orderType); }));
        });
        return dialog->AddScene();
    }

    auto dialog = New<AutoAssignDialog::Builder>();
    dialog->mActCb = fillLineUp;
    dialog->mGuide = mGuideAutoSelect;
    dialog->mActCb_Before = bind(this, [this] { mGuideAutoSelect = nullptr; });  // once he has chosen, he needs no guide any more
    dialog->allPlayerDetails = mModel->Data->all_player_detail_list;
    dialog->mSceneMode = mBuilder->mSceneMode;
    dialog->AddScene();
}

void Scene::ExecAutoSelectConfirm(int orderType) {
    mView->mField->StopAbilities();
    auto filter = GetAutoAssignRequest(mBuilder->mSceneMode);
    auto request = DeckCall<TeamOrderAutoSetRequest>(mBuilder->mMode, {.deck_idx = mModel->ActiveDeck()->deck_idx,
                                                                          .order_type = orderType,
                                                                          .target = AutoAssignDialog::Target(),
                                                                          .pre_scene = GetPreSceneNum(mBuilder->mSceneMode),
                                                                          .rarity = filter.rarity,
                                                                          .tactics = filter.tactics,
                                                                          .country = filter.country,
                                                                          .club = filter.club});

    AddIndependentJob(request,
        [this, orderType](auto reply) {
            // A combo asks for play styles, so the new players show theirs.
            if (orderType == GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO) {
                mView->mField->KeepInSight();  // first: the old players are seen unchanged until the new ones come
                mView->mField->SwitchDisplay(FieldDisplayMode::PlayStyle);
            }
            mModel->SetResponse(reply);
            auto guide = std::exchange(mGuideMenuFooter, nullptr);
            if (guide) mView->StartRoutine(Lead(PlayWhenUncovered(guide, kHideMessagePanel)));  // he can't go back meanwhile
        },
        {.onLogicError = [this](int code) { OnAutoSelectRefused(code); }});
}

// When the user's choice leaves too few players, or in the star challenge not the young one, he chooses again. When the squad
// itself is the reason, he stays. Any other refusal may mean that the event of this squad is over, and leads home.
void Scene::OnAutoSelectRefused(int code) {
    bool isNurture = squad() == Squad::Nurture;
    int badChoice = isNurture ? ResCode::NURTURE_NO_NURTURE_PLAYER_IN_ORDER : ResCode::AUTO_ORDER_PLAYER_SHORTAGE_FILTER;
    if (code == badChoice) return AddSceneAutoAssignDialog();
    if (isNurture && code != ResCode::NURTURE_ORDER_AUTO_LACK_PLAYER) Context::GoHome();
    if (squad() == Squad::Final && !FinalLimitCodes().contains(code)) Context::GoHome();
}

// ---- Presets

void Scene::OnClickPreset() {
    auto dialog = New<Top::PresetSettingDialog::Builder>();
    dialog->mModel = mModel;
    dialog->mPreScene = GetPreSceneNum(mBuilder->mSceneMode);
    dialog->mCheckMemberChangeCb = bind(this, [this](Callback<> then) { CheckMemberChange(then); });
    dialog->mExecConfirm = bind(this, [this] { mView->mField->StopAbilities(); });
    dialog->AddScene();
}

void Scene::OnClickCopyDeckBtn() {
    auto dialog = New<Top::DeckCopyDialog::Builder>();
    dialog->mModel = mModel;
    dialog->mOnChosen = unbound([](Top::DeckCopyDialog::Choice choice) {
        auto preview = New<Builder>();
        preview->mMode = OrgCopyDeck;
        preview->mCopyDeckSelectReadResponse = choice.reply;
        preview->mCopyDeckPresetIdx = choice.presetIdx;
        preview->mCopyDeckIdx = choice.deckIdx;
        preview->ChangeScene();
    });
    dialog->AddScene();
}

Routine Scene::SaveCopiedDeck() {
    int slot = mBuilder->mCopyDeckPresetIdx;
    int deck = mBuilder->mCopyDeckIdx;
    auto preset = mModel->Data->preset_list.get(slot - 1);
    String name = preset ? preset->name : String("");
    if (!co_await Confirm(T("preset_setting_copy_confirm_msg", name, deck))) co_return;
    co_await Job(UserPresetDeckCopyRequest::Create(slot, deck));
    QuickDialog(T("preset_setting_copy_save_msg", name, deck), bind(this, &Scene::Close));
}

// ---- The button with which the user is done

void Scene::OnClickEndOrg() {
    switch (mBuilder->mMode) {
        case OrgCopyDeck: return void(mView->StartRoutine(SaveCopiedDeck()));
        case SpNationalFirst:
            return QuickDialog2Btn(T("sp_national_confirmation_for_selection"), bind(this, &Scene::EndNationalSelection));
        case PvPCSFinalDeckPick: return EnterPickedDeck();

        case StarChallenge_CompanionSelConfirm: return New<StarChallenge::Main::Builder>()->ChangeSceneNoReturn();
        case StarChallenge_National:
            return AddIndependentJob(EventNurture::EventNurtureCellNationalMatchMenuRequest::Create(), [] {
                auto match = New<MatchTop::Builder>();
                match->mGameEvent = GameEvent::Star;
                match->mSceneMode = SceneMode::StarNationalMatch;
                match->mCanBack = false;
                match->ChangeSceneNoReturn();
            });

        case PvPRoomRegister:
            return AddIndependentJob(Tournament::PrivateTournamentTeamOrderCopyFromDeckRequest::Create(
                                         mBuilder->mRoomId, mModel->ActiveDeck()->deck_idx),
                [this](auto reply) {
                    if (mBuilder->mDeckSelectionData) mBuilder->mDeckSelectionData->StoreData(reply->deck);
                    Close();
                });
        default: return;
    }
}

void Scene::EndNationalSelection() {
    Callback<> editNumbers = unbound([] {
        auto numbers = New<NationalUniformNumberEditTop::Builder>();
        numbers->mRoute = NationalUniformNumberEditTop::Route::Manual;
        numbers->ChangeScene();
    });
    QuickDialog2Btn(T("sp_national_manual_uniform_num_edit"), T("organization_top_numbers_edit"),
        T("organization_top_numbers_keep"), editNumbers, opens<SpMatchFinalConfirm::Builder>());
}

// A deck that breaks the limits of the final can't be entered. The user is led to his deck for the final, to arrange that.
void Scene::EnterPickedDeck() {
    AddIndependentJob(PvPChampionship::PvPCSFinalTeamOrderCopyFromDeckRequest::Create(mModel->ActiveDeck()->deck_idx),
        [this] { Close(); }, {.onLogicError = [this](int code) {
            if (FinalLimitCodes().contains(code)) OpenFinalDeck(PvPCSFinal);
            else Context::GoHome();
        }});
}

void Scene::OpenFinalDeck(DisplayMode mode) {
    auto team = New<Builder>();
    team->mMode = mode;
    team->mSceneMode = mBuilder->mSceneMode;
    team->mTrovexEventId = mBuilder->mTrovexEventId;

    // The final's deck takes the place of the page where a deck was picked for it: the way back doesn't lead there again.
    if (mode == PvPCSFinal) team->ChangeSceneNoReturn();
    else team->ChangeScene();
}

void Scene::OnClickNationalAwake() {
    auto window = New<NationalAwakening::Builder>();
    window->mModel = mModel;
    window->AddScene();
}

// ---- The owner of a team in a private room

void Scene::ShowFollow() {
    auto& team = *mModel->Data;
    auto& section = *mView->mRoomMatchRsltSection;
    section.SetActive(true);
    section.PopulateData(mBuilder->mNbpTeamName, team.follow_user ? team.follow_user->award_name : String(""));
    bool isOwn = team.is_own == 1 && team.is_npc != 1;  // a computer-run team is nobody's, whatever is_own says
    section.ShowFollow(isOwn ? nullptr : team.follow_user, bind(this, [this](Ref<SSvFollowUser> user) { OnClickFollow(user); }));
}

void Scene::OnClickFollow(const Ref<SSvFollowUser>& user) {
    bool isFollowed = user->flag_following == 1;
    auto window = New<FriendDetail::Builder>();
    window->mFollowUser = user;
    window->mBtnTxtPositive = T(isFollowed ? "friend_list_btn_follow_cancel" : "friend_list_btn_follow");
    window->mBtnTxtDenial = T("dialog_close");
    constexpr int kNoMatch = 1;  // the server has 0 for yes here
    window->mEnableMatch = kNoMatch;

    window->mOnClickedPositive = bind(this, [this, user, isFollowed](Callback<> close) {
        auto UpdateFollowData = [this, close](auto reply) {
            if (reply->user) mModel->Data->follow_user = reply->user;
            close();
            ShowFollow();
        };
        if (isFollowed) AddIndependentJob(Follow::FollowRemoveRequest::Create(user->friend_code), UpdateFollowData);
        else
            AddIndependentJob(
                Follow::FollowAddRequest::Create(user->friend_code, GameDef::FOLLOW_TYPE_CODE_DIRECT), UpdateFollowData);
    });

    window->AddScene();
}

}  // namespace Palvo::Scenes::OrganizationTop
