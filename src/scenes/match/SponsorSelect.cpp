// The way into a league: a sponsor who pays for it.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/MasterTown.h"
#include "api/Match.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/ZIzavMatch.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/open/Match.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/CellParts2Steps.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "ui/PickUp.h"
#include "widgets/Banner.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes {
namespace {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using Sponsor = HttpRequest::Common::SSvSponserBase;

}  // namespace

// ---- The list

namespace SponsorSelect {
namespace {

// One row of the list. The branch of offers() for mSelectedLeagueInfo fills in only the sponsor,
// so the defaults must mean an open offer without a condition.
struct Offer {
    Ref<Sponsor> sponsor;
    bool isLocked = false;
    String unlock_condition;
};

// A sponsor's card. The tap handler sits on the card's own node, and the cover for a locked offer
// is a child of the banner, so both rely on how Dress sets up the parts.
struct SponsorSelectCell : Component, OwnLook {
    ELEMENT(Shared::Banner, mBanner, banner);
    ELEMENT(Label, mPaymentLbl, text("league_sponsor_contract_money"));
    ELEMENT(Label, mPayment);
    ELEMENT(Label, mMissionLbl, text("league_sponsor_mission"));
    ELEMENT(Label, mMisison);
    ELEMENT(Label, mRewardLbl, text("league_sponsor_reward"));
    ELEMENT(ItemIcon, mIconPi);
    ELEMENT(Node, mCoverGo);
    ELEMENT(Label, mConditionText);

    void Dress() override;

    // Needs an offer whose sponsor isn't null, which offers() sees to. Cover, condition and
    // handler are set for locked and open offers alike, so a second call with another offer leaves
    // nothing of the former lock behind.
    void UpdateContents(const Offer& offer, const Callback<>& onClick) {
        LoadAsync(*mBanner, AbName::Icon::SponsorBanner(offer.sponsor->banner_name));
        mPayment->SetText(LocalizedNumberFormat(offer.sponsor->coin));
        mMisison->SetText(offer.sponsor->mission);
        mIconPi->UpdateContents(offer.sponsor->mission_prize);
        mCoverGo->SetActive(offer.isLocked);
        mConditionText->SetText(offer.unlock_condition);
        // A locked card gets an empty callback, which replaces any earlier one. The cover alone
        // only shows the lock; this line is what keeps a tap from opening the sponsor's details.
        EventListener::Get(node()).mOnClick = offer.isLocked ? Callback<>() : onClick;
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("league_sponsor_select"));
    // The text for an empty list matters here: offers() returns no rows if the builder has neither
    // kind of league info, or if no sponsor id can be resolved.
    ELEMENT(List<SponsorSelectCell>, mScrollList, text("league_sponsor_none"), icon("trophy"));
};

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    // Builds the rows from whichever league info the builder has; if both are set,
    // mSelectedZMLeagueInfo wins. An is_unlock of 0 locks the offer, and any other value opens it.
    // Rows can be fewer than ids: of the ids 3, 8 and 9, with 8 unknown, two rows remain, and 9
    // stands at index 1 instead of 2. So a row's index must not be used to look into the server's
    // list.
    Array<Offer> offers() const {
        Array<Offer> all(0);
        if (mBuilder->mSelectedZMLeagueInfo)
            for (auto& lock : mBuilder->mSelectedZMLeagueInfo->sponsor_lock_list)
                all.add({.sponsor = ExtGetSponsor(lock->sponsor_id),
                    .isLocked = lock->is_unlock == 0,
                    .unlock_condition = lock->unlock_condition});
        else if (mBuilder->mSelectedLeagueInfo)
            for (int id : mBuilder->mSelectedLeagueInfo->sponser_id_list) all.add({.sponsor = ExtGetSponsor(id)});
        return all.where([](auto& offer) { return bool(offer.sponsor); });  // leaves out what the master data don't know
    }

    // Fills the list before it starts the guide, because the guide's requests are answered with
    // parts of the first row.
    void Show() override {
        mView->mScrollList.Show(offers(), bind(this, [this](SponsorSelectCell& card, Offer& offer) {
            // The tap comes long after this call, so the handler keeps its own reference to the
            // sponsor instead of the `offer` parameter, which is itself only a reference.
            card.UpdateContents(offer, bind(this, [this, sponsor = offer.sponsor] { OnClickedSponsor(sponsor); }));
        }));

        // The guide is taken out of the reply, which is kept, so that it plays only once.
        auto& leagues = mBuilder->mCachedLeagueResponse;
        auto guide = leagues ? std::exchange(leagues->guide_sponser, {}) : nullptr;
        // The guide has left the reply by now, so one without a skit is used up as well. The
        // return also leaves the back key as it was.
        if (!guide || !guide->skit) return;
        SetBackKeyType(Disable);  // until the guide has closed
        // While the guide plays, its requests come to OnCLRequest, which finds the label to point
        // at.
        mView->StartRoutine(PlayGuide(guide, bind(this, &Scene::OnCLRequest)));
    }

    // The counterpart of the Disable in Show. Without it, nothing in this scene would turn the
    // back key on again after a guide.
    void OnResumeScene() override { SetBackKeyType(BackKeyType::Normal); }

    // Hands the choice on through the builder of the next scene. Both fields are set before
    // AddScene, as that scene reads the sponsor in its Show and sends both with the entry.
    void OnClickedSponsor(const Ref<Sponsor>& sponsor) {
        auto detail = New<SponsorSelectDetail::Builder>();
        detail->mLeagueID = mBuilder->mLeagueID;
        detail->mSponsporBase = sponsor;
        detail->AddScene();
    }

    // Answers a request of the guide by pointing at the payment or the mission of the first
    // sponsor. An unknown request is logged but still reaches PointFor, with no place, so that the
    // guide isn't left waiting.
    void OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
        bool isMoney = request == GameDef::SKIT_CL_FLAG_SPONSORSEL_MONEY;
        bool isMission = request == GameDef::SKIT_CL_FLAG_SPONSORSEL_MISSION;
        if (!isMoney && !isMission) Palvo::Base::Drama::LogUnknownRequest(request);

        // Null when the list is empty. Then even a known request leaves `place` null, and the
        // guide goes on without pointing.
        auto* first = mView->mScrollList.row(0);
        Node* place = nullptr;  // without one, the guide goes on at once
        if (first && isMoney) place = &first->mPayment->node();
        if (first && isMission) place = &first->mMisison->node();
        Palvo::Base::Drama::PointFor(director, place);
    }
};

// ---- Looks

void SponsorSelectCell::Dress() {
    using namespace engine::kit;
    card(node());
    column(node(), {.x = 14, .y = 14});

    Node& offer = box(node());
    column(offer, {}, 0);
    put(offer, mBanner);
    room(offer, {.width = 0, .growX = 1});
    room(*mBanner.node(), {.width = 0, .growX = 1});

    Node& money = box(offer);
    row(money, {.x = 16, .y = 4}, 12);
    plate(money, kDusk);
    put(money, mPaymentLbl, mPayment);
    room(money, {.height = 56, .growX = 1});
    room(*mPaymentLbl.node(), {.width = 200, .growX = 1});
    say(mPaymentLbl, 22, kSoft, kLeft, kRegular);
    say(mPayment, 38, kGold, kRight);

    Node& terms = box(node());
    row(terms);
    Node& task = box(terms);
    column(task, {}, 2, kLeft);
    put(task, mMissionLbl, mMisison);
    // The mission starts from a width of 0 and grows into what the prize leaves. In a row with 500
    // to share, the prize keeps its 150 and the mission gets up to 350, less any gap, however long
    // its text is.
    room(task, {.width = 0, .growX = 1});
    say(mMissionLbl, 20, kFaint, kLeft, kRegular);
    say(mMisison, 26, kInk, kLeft);

    Node& prize = box(terms);
    column(prize, {}, 4);
    put(prize, mRewardLbl);
    // The kit's helpers return the node they are given, so calls can be nested: box makes a node
    // within the prize column, row arranges it, and put places the icon there.
    put(row(box(prize)), mIconPi);
    room(prize, {.width = 150, .minWidth = 150, .growX = 0});
    say(mRewardLbl, 20, kFaint, kCenter, kRegular);
    sized(mIconPi, 100, 100);

    // A tap anywhere chooses this sponsor.
    mBanner->SetCatchesRays(false);
    mIconPi->SetCatchesRays(false);

    // What a locked sponsor asks for lies over his banner; his offer can still be read.
    Node& cover = *mCoverGo.node();
    // The banner becomes the parent before Fill is called, so the cover spans the banner and not
    // the whole card. Payment and mission stay uncovered.
    cover.SetParent(mBanner.node());
    cover.Fill();
    column(cover, {.x = kMargin}, 6, kCenter);
    plate(cover, faded(kNavy, .85f));
    Node& lock = box(cover);
    paint(lock, kNothing, {.icon = "lock", .iconShare = .9f, .iconColor = kGold});
    room(lock, {.width = 60, .height = 60, .growX = 0});
    // Like the lock, the condition is a child of the cover, so the one SetActive in UpdateContents
    // shows or hides both.
    put(cover, mConditionText);
    say(mConditionText, 28);
}

SCREEN("Prefabs/LeagueandCup/sponsor_select", .footer = false, .canTopUp = false)

}  // namespace
}  // namespace SponsorSelect

// ---- One sponsor

namespace SponsorSelectDetail {
namespace {

// The panel with the prize on the details screen. It is a widget, unlike the Reward in
// RewardList.h, which only holds data.
struct Reward : Component, OwnLook {
    ELEMENT(Label, mRewardLbl, text("league_sponsor_reward"));
    ELEMENT(ItemIcon, mIconPi);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mNameTitle);
    ELEMENT(Shared::Banner, mBanner, banner);
    ELEMENT(CellParts2Steps, mPayment);
    ELEMENT(Label, mExplanationLbl, text("league_sponsor_information"));
    ELEMENT(Label, mExplanation);
    ELEMENT(Label, mMissionLbl, text("league_sponsor_mission"));
    ELEMENT(Label, mMission);
    ELEMENT(Reward, mReward);
    ELEMENT(Label, mComfirmMsg, text("league_sponsor_comfirm_msg"));
    ELEMENT(Button, mBtnOkPi, text("dialog_ok"));
    ELEMENT(Button, mBtnCancelPi, text("dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // Needs mSponsporBase to be set, as it is dereferenced without a check; the list passes on
    // only sponsors that the master data know.
    void Show() override {
        auto& sponsor = *mBuilder->mSponsporBase;
        mView->mNameTitle->SetText(sponsor.name);
        LoadAsync(*mView->mBanner, AbName::Icon::SponsorBanner(sponsor.banner_name));
        // The caption is passed along with the amount, as this widget takes both in one call. The
        // other captions of this view are fixed where the elements are declared.
        mView->mPayment->UpdateView(T("league_sponsor_contract_money"), LocalizedNumberFormat(sponsor.coin));
        mView->mExplanation->SetText(sponsor.info);
        mView->mMission->SetText(sponsor.mission);
        mView->mReward->mIconPi->UpdateContents(sponsor.mission_prize);
        mView->mBtnCancelPi->onClick = bind(this, &Scene::Close);
        mView->mBtnOkPi->onClick = bind(this, &Scene::OnClickedOk);
    }

    // After a refusal, the main career lets the user try again here. The second career leads home, as usual.
    void OnClickedOk() {
        // Nothing has been sent to the server before this point, so leaving by the cancel button
        // enters no league.
        auto request = ByMode<Match::MatchLeagueEntryRequest>::Create(mBuilder->mLeagueID, mBuilder->mSponsporBase->sponser_id);
        AddIndependentJob(request,
            [](auto reply) {
                // The second career's reply has no such list: an empty one would forget the stories of the main career.
                if (GameMode::isMainCareer()) Context::SetDramaPlayPhase(reply->drama_play_phase_list);
                // Nothing can be tapped while the header counts the money.
                Handle<Node> blocker = Util::UI::CreateFullScreenButton();
                // The callback is unbound and uses only the blocker, so it doesn't depend on this
                // scene. The blocker is held by a handle and checked, as it may be gone by then;
                // the way home is taken in either case. It must not be destroyed before the
                // animation ends, or taps would get through while the money is counted.
                Util::Resource::PlayResourceAnim(reply->resource, unbound([blocker] {
                    if (blocker) blocker->Destroy();
                    Context::GoHome();
                }));
            },
            {.stays = GameMode::isMainCareer()});
    }
};

// ---- Looks

void Reward::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel), {.x = kGap, .y = 6});
    say(mRewardLbl, 26, kFaint, kLeft, kRegular);
    room(*mRewardLbl.node(), {.width = 100, .height = 40, .growX = 1});
    sized(mIconPi, 92, 92);
    mIconPi->SetCatchesRays(false);
}

SCREEN("Prefabs/LeagueandCup/win_sponsor_details")

}  // namespace
}  // namespace SponsorSelectDetail
}  // namespace Palvo::Scenes
