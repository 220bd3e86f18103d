// Asks whether a player shall go to the chosen club abroad: what it costs, and what it can bring. In the star challenge, it asks
// in the same way whether he shall play against the chosen opponent.
#include "scenes/development/TransferPanels.h"

#include "api/EventNurture.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Cards.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/open/Match.h"
#include "model/open/Nurture.h"
#include "scenes/nurture/Run.h"
#include "shell/Resource.h"
#include "shell/StepFlow.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/CellParts2Steps.h"
#include "ui/Waits.h"
#include "widgets/ItemIcon.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::TransferTraining::AllReady {
namespace {

using namespace HttpRequest;
using Challenge = EventNurture::SSvEventNurtureCellChallengeInfo;

// The name takes the width left between the crest and the flag. In the star challenge the flag is
// hidden, and Set fills just the crest and the name.
struct ClubName : Component, OwnLook {
    ELEMENT(Shared::Emblem, mClubEmblemPi);
    ELEMENT(Label, mClubNameText);
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    void Dress() override;
};

// Where he goes, what that costs and what it brings.
struct ClubInfo : Component {
    ELEMENT(ClubName, mClub, span(1));
    ELEMENT(CellParts2Steps, mTime, span(.33f));
    ELEMENT(CellParts2Steps, mExp, span(.33f));
    ELEMENT(CellParts2Steps, mCost, span(.33f));
    ELEMENT(CellParts2Steps, mParamUp, span(.8f));
    ELEMENT(ItemIcon, mItemIconPi, span(.16f));
    ELEMENT(Label, mAbilityText, note);
    ELEMENT(Shared::Ability[3], mAbilityPi, span(.33f));
    ELEMENT(Label, mNoCharacteristicText, text("transfer_training_minus"), span(1));
    ELEMENT(Label, mLockCoverText, text("transfer_training_awaken_lock"), span(1));

    // Fills the panel for a stay abroad. It switches the item icon and the two texts on or off,
    // but not the flag and the time, so a panel that has shown a challenge can't be turned back
    // with this.
    void Set(const HttpRequest::Common::SSvLoandealBase& club, const PlayerRef& player, const Array<Prize>& owned) {
        mClub->mClubEmblemPi->SetInfo(club.emblem_id);
        mClub->mNationalFlagPi->SetFlag(club.country);
        mClub->mClubNameText->SetText(club.name);
        mTime->UpdateView(T("transfer_training_time_title"), T("transfer_training_time_value", club.hour));
        mCost->UpdateView(T("dialog_required"), CostText(club.cost_prize, owned));
        // If GetOwnedItem finds nothing for the price, the icon is hidden; the price itself still
        // stands in mCost.
        auto item = GetOwnedItem(owned, club.cost_prize);
        mItemIconPi->SetActive(bool(item));
        if (item) mItemIconPi->UpdateContents(item);
        // Three cases follow from this list. A player who isn't awakened gets an empty one, hence
        // both texts; an awakened one at a club without abilities sees just mNoCharacteristicText;
        // an awakened one at a club with two abilities sees neither text, but two filled slots.
        auto abilities = IsAwaken(player) ? club.gain_ability_list : nullptr;
        SetCommon("transfer_training_ability_title", abilities, club.gain_exp, club.param_info);
        // A player who isn't awakened gets no ability, so that both texts are shown.
        mNoCharacteristicText->SetActive(abilities.empty());
        mLockCoverText->SetActive(!IsAwaken(player));
        mLockCoverText->SetColor(palette::kWarning);
    }

    void Set(const Challenge& challenge) {
        mClub->mClubEmblemPi->SetInfo(challenge.emblem_country_id);
        mClub->mClubNameText->SetText(challenge.team_name);
        mCost->UpdateView(T("dialog_required"), StarChallenge::GetPtString(challenge.need_nurture_point, StarChallenge::kIsCost));
        SetCommon("event_starchallenge_ability_get_event_detail_ability_header", challenge.gain_ability_list, challenge.gain_exp,
            challenge.param_info);
        // A challenge has no country, hours or item here, and its abilities don't depend on
        // awakening, so these parts are hidden rather than left with the contents they were built
        // with.
        for (Node* unused : {mClub->mNationalFlagPi.node(), mTime.node(), mItemIconPi.node(), mNoCharacteristicText.node(),
                 mLockCoverText.node()})
            unused->SetActive(false);
    }

    void SetCommon(const char* abilityTitle, const Array<int>& abilities, int exp, const String& parameters) {
        mExp->UpdateView(T("transfer_training_exp_title"), LocalizedNumberFormat(exp));
        mParamUp->UpdateView(T("transfer_training_param_up_title"), parameters);
        mAbilityText->SetText(T(abilityTitle));
        FillSlots(mAbilityPi, abilities, [](Shared::Ability& slot, int& id) { slot.Set(id); });
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("transfer_training_all_ready_title"));
    ELEMENT(DetailsTraining, mDetailsTraning, top);
    ELEMENT(ClubInfo, mClubInfoPi, top);
    ELEMENT(Button, mOkBtnPi, text("dialog_decide"), filled);
};

// One page for two questions, and challenge() decides between them in each step. Abroad, the
// button runs Depart, which confirms, sends the request and opens the registration notice. In the
// star challenge it runs AskForChallenge, whose window leads through OnClickConfirm to the match.
class Scene : public Screen<Builder, View> {
    // The match that is asked about in the star challenge; none when the player would go abroad.
    Ref<Challenge> challenge() const {
        // The cast gives null for a builder of another type, and an SCTraningDetail may itself
        // carry no challenge. Both count as a stay abroad, for which mLoandeal, mSlot and
        // mRespCache must be set.
        auto ofStarChallenge = mBuilder.as<SCTraningDetail>();
        return ofStarChallenge ? ofStarChallenge->mChallengeInfo : nullptr;
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override {
        if (!challenge()) return;
        settings.top = Header::StarChallenge;
        settings.players = true;  // they can be looked at from the header
    }

    void Load() override { SetSceneBG(challenge() ? AbName::EventStarChallenge::Bg() : AbName::TransferTraining::Bg()); }

    void Show() override {
        // The early return matters: what follows reads mLoandeal and the cached reply, which a
        // challenge doesn't use.
        if (auto info = challenge()) {
            mView->mDetailsTraning->Set(mBuilder->mPlayerDetail, *info);
            mView->mClubInfoPi->Set(*info);
            mView->mOkBtnPi->onClick = bind(this, &Scene::AskForChallenge);
            return;
        }
        auto& club = mBuilder->mLoandeal;
        mView->mDetailsTraning->Set(mBuilder->mPlayerDetail);
        mView->mClubInfoPi->Set(*club, mBuilder->mPlayerDetail, owned());
        // A player who can't be paid for can still be looked at here, but the button stays
        // disabled, so Depart isn't reached by a tap.
        mView->mOkBtnPi->SetInteractable(HasEnuf(club->cost_prize, GetOwnedItem(owned(), club->cost_prize)));
        mView->mOkBtnPi->onClick = bind(this, [this] { Depart(); });
    }

    // Refers into the cached reply instead of copying it. This page doesn't load that reply, so it
    // has to arrive with the builder.
    const Array<Prize>& owned() const { return mBuilder->mRespCache->item_list; }

    Routine Depart() {
        // Kept in a local across both waits, because the price, the request and the notice must
        // all speak of the same club.
        auto club = mBuilder->mLoandeal;
        // If the user declines, the routine ends before anything is sent, and the button still
        // works for another try.
        if (!co_await Confirm(CostDialog(T("transfer_training_all_ready_dialog_info"), club->cost_prize, owned()))) co_return;
        auto reply = co_await Job(HumanRsrc::TeamLimitedTransferStartRequest::Create(
            {.lidx = mBuilder->mSlot->slot_idx, .lid = club->loandeal_id, .puid = mBuilder->mPlayerDetail->uniq_id}));
        // The reply carries the resources after the payment. They are stored before the notice
        // opens, so that what reads the context from then on finds the new amounts.
        Context::SetResourceInfo(reply->resource);
        mView->mOkBtnPi->onClick = {};  // he leaves only once
        auto notice = New<TransferTrainingRegistrationResult::Builder>();
        // The player comes from the reply, not from the builder, whose record dates from before
        // the departure.
        notice->mPlayerDetail = reply->player_detail;
        notice->mLoandeal = club;
        notice->AddScene();
    }

    // ---- In the star challenge

    static int NurturePoints() {
        // The header info can be absent; then the user counts as having no points.
        auto& header = Context2::GetStarChallengeHeaderInfo();
        return header ? header->nurture_pt : 0;
    }

    void AskForChallenge() {
        auto window = New<StarChallenge::ChallengeMatch::ConfirmDialog::Builder>();
        // The window gets the challenge, the points in hand and what to do on a yes. Nothing is
        // sent or counted down until mOnClickConfirm runs.
        window->mInfo = challenge();
        window->mPosPt = NurturePoints();
        window->mOnClickConfirm = bind(this, [this] { OnClickConfirm(); });
        window->AddScene();
    }

    // The header counts down to the points that will be left.
    Routine CountPointsDown(int left) {
        // Lives until this routine ends, thus through the whole animation.
        StepFlow::Blocker blocker;
        // Turns the callback into something to wait for: the routine goes on when PlayPointAnim
        // calls counted. With 120 points and a match that costs 30, left is 90.
        co_await DaskExtensions::Answered([&](const Callback<>& counted) { Util::Resource::PlayPointAnim(left, counted); });
    }

    Routine OnClickConfirm() {
        // First the user sees what the match costs, then it opens.
        co_await CountPointsDown(NurturePoints() - challenge()->need_nurture_point);
        // Sent after the count has ended and before the match scene is built, so the match opens
        // on a challenge that the server has been told about.
        co_await Job(EventNurture::EventNurtureCellChallengeSelectExecRequest::Create(challenge()->challenge_id));
        auto match = New<MatchTop::Builder>();
        match->mGameEvent = GameEvent::Star;
        match->mSceneMode = Shared::Match::SceneMode::StarChallengeMatch;
        // The match replaces this page and can't be left backwards, since the challenge has been
        // started by now.
        match->mCanBack = false;
        match->ChangeSceneNoReturn();
    }

    // The page before was left with ChangeSceneNoReturn, so there is nothing to return to: the
    // list of opponents or clubs is built anew.
    void OnBack2PreviousScene() override {
        if (challenge()) {
            auto opponents = New<StarChallenge::ChallengeMatch::ClubSelect::Builder>();
            opponents->nurturePt = NurturePoints();
            return opponents->ChangeSceneNoReturn();
        }
        auto clubs = New<ClubSelect::Builder>();
        static_cast<Trip&>(*clubs) = *mBuilder;  // with the same player and slot
        // Opens the tab of the club just looked at. Without it, GetInitTabType would choose by the
        // player's position.
        clubs->mInitTab = ClubSelect::Category2Type(mBuilder->mLoandeal->category);
        clubs->ChangeSceneNoReturn();
    }

    Routine CoAutoScheduling() override {
        // Automatic play goes on by itself only in the star challenge, where the tap opens the
        // confirmation window. It doesn't send a player abroad.
        if (challenge()) co_await AutoScheduling::Tap(mView->mOkBtnPi);
    }
};

// ---- Looks

void ClubName::Dress() {
    using namespace engine::kit;
    row(node(), {}, kMargin);
    room(node(), {.width = 1, .growX = 1});
    put(node(), mClubEmblemPi, mClubNameText, mNationalFlagPi);
    crest(mClubEmblemPi, 120);
    say(mClubNameText, 36, kInk, kLeft);
    room(*mClubNameText.node(), {.width = 1, .height = 50, .growX = 1});
    sized(mNationalFlagPi, 72, 64);
}

// These settings suit the stay abroad; for a challenge, Options puts the star challenge's header
// in place of NoTop.
SCREEN("Prefabs/HumanResources/study_abroad/study_abroad_all_ready", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::TransferTraining::AllReady
