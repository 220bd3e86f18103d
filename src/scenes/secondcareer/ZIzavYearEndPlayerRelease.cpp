// The year's salaries are paid, after players have been let go if need be.
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHome.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/UniformSetting.h"
#include "model/ext/Growth.h"
#include "model/ext/Numbers.h"
#include "model/open/Details.h"
#include "model/open/Dialog.h"
#include "model/open/Home.h"
#include "model/open/SecondCareer.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Guide.h"
#include "shell/Resource.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"
#include "ui/CellParts2Steps.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "ui/Tween.h"
#include "widgets/SmallControls.h"
#include "widgets/StaminaGauge.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::ZIzavYearEndPlayerRelease {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::ZIzavHome;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;
using Card = PlayerDetailShield;
using Player = Ref<SSvPlayerDetail>;

constexpr int kMostChosen = 10;  // players who are released at once
constexpr float kFade = .2f;     // seconds
constexpr auto kSortMode = SortFilter::Mode::ZIzavYearEndPlayerRelease;

// What appears fades in.
void SetShown(Node& node, bool isShown) {
    // Read before SetActive, since afterwards the node would always count as active and no fade
    // would start. A node that is already shown doesn't fade again on later refreshes, and hiding
    // is immediate.
    bool appears = isShown && !node.active();
    node.SetActive(isShown);
    if (appears) TweenAlpha::Get(node, "animIn", 0, 1).FromTo(0, 1, kFade);
}

// One row of the list. It remembers which player it last showed and whether he was dimmed, because
// the same row can be filled again for the same player or be given another one, and only the first
// case may fade.
struct ListItem : Component, OwnLook {
    ELEMENT(Card, mShield);
    ELEMENT(Image, mDimPanel);  // dims a player who can't be chosen, but not the words about him
    ELEMENT(Shared::ModeSpriteSelect, mModeMark);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mAnnualTxt);
    ELEMENT(Label, mPriceTxt);
    ELEMENT(Label, mReasonTxt);
    void Dress() override;

    // Lets the panel fade in or out. If the row has just got another player, the panel comes or goes at once. `undimmed` is
    // called when the panel has faded out.
    void Dim(const Player& player, bool isDimmed, const Callback<>& undimmed) {
        Node& panel = *mDimPanel.node();
        TweenAlpha& fade = TweenAlpha::Get(panel, "alphaIn", 0, 1);
        bool isOther = mPlayer != player;
        // Both comparisons need the old values, so they stand before the two fields are
        // overwritten. If neither differs, nothing below runs and a fade under way goes on
        // undisturbed.
        bool changes = mIsDimmed != isDimmed;
        mPlayer = player;
        mIsDimmed = isDimmed;

        float alpha = isDimmed ? 1 : 0;
        if (isOther) {
            // Drops the callback that a fade for the former player may have left, so that it can't
            // act on the new one.
            fade.SetEndCb({});
            fade.Init(alpha);
            panel.SetActive(isDimmed);
        } else if (changes) {
            // The panel has to be active for a fade in to be seen. Before a fade out it is active
            // anyway.
            panel.SetActive(true);
            fade.To(alpha, kFade);
            // Reads mIsDimmed when the fade ends, not the value at its start, so the panel ends up
            // as the latest call wants it.
            fade.SetEndCb(bind(this, [this, undimmed] {
                mDimPanel->SetActive(mIsDimmed);
                if (!mIsDimmed) undimmed();
            }));
        }
    }
    bool IsDim() const { return mDimPanel.node()->active(); }  // also while the panel fades out

private:
    // The player of the last call of Dim. It starts out null, so the first player gets his panel
    // at once, without a fade.
    Player mPlayer;
    bool mIsDimmed = false;
};

// The buttons form two sets: mToReleaseBtn and mPayBtn belong to paying, mNegativeBtn and
// mPositiveBtn to releasing. Scene::Refresh decides which are active.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mCountTxt, top);
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);
    ELEMENT(List<ListItem>, mScrollRect, text("zizav_year_end_player_release_no_player"), icon("user"));
    ELEMENT(Node, mSumUp, bottom);
    ELEMENT(CellParts2Steps, mAnnualTotal, in(mSumUp));
    ELEMENT(CellParts2Steps, mPriceTotal, in(mSumUp));
    ELEMENT(Button, mToReleaseBtn, text("zizav_year_end_player_release_release_player_btn"));
    ELEMENT(Button, mPayBtn, text("zizav_year_end_player_release_pay_salary_btn"), filled);
    ELEMENT(Button, mNegativeBtn, text("zizav_year_end_player_release_cancel_btn"), wayOut);
    ELEMENT(Button, mPositiveBtn, text("zizav_year_end_player_release_release_player_btn"), filled);
};

// The page has two modes. In Annual the whole squad's salaries can be paid; in Release players are
// tapped, numbered and let go. Load puts the server's reply into mReply, ShowList derives mShown
// from it, and Refresh recomputes totals, buttons and rows from mReply, mShown and the choice.
// Whatever changes the mode, the choice or the cards must therefore end in Refresh. The mode, the
// choice and the card mode live in the builder.
class Scene : public Screen<Builder, View> {
    bool isReleasing() const { return mBuilder->mOperation == Operation::Release; }
    // The uids in the order in which they were tapped. This is a reference into the builder, so
    // callers change the choice itself and not a copy.
    Array<int64_t>& chosen() const { return mBuilder->mDObjsSelOrder; }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        AddJob(ZIzavYearEndPaySalaryListRequest::Create(), [this](auto reply) {
            mReply = reply;
            ApplyReply(*reply);
            // The reply may come without club info; what the context holds is then left alone.
            if (reply->club_info_simple) Context::SetClubInfoSimple(reply->club_info_simple);
            SetSceneBG(AbName::Home::Bg());
        });
    }

    void Show() override {
        mView->mSortBtn->SetOnClick(bind(this, &Scene::Sort));
        mView->mSwitchBtn->onClick = bind(this, &Scene::SwitchCards);
        mView->mToReleaseBtn->onClick = bind(this, [this] { SetOperation(Operation::Release); });
        mView->mNegativeBtn->onClick = bind(this, [this] { SetOperation(Operation::Annual); });
        mView->mPositiveBtn->onClick = bind(this, &Scene::Release);
        mView->mPayBtn->onClick = bind(this, &Scene::Pay);
        // Each time the header is prepared for this page, its buttons for buying are on again.
        mView->onInitHeader += bind(this, [this] { AllowBuying(!isReleasing()); });
        // Through Refresh this also sets the title, totals and buttons, so a mode already held by
        // the builder is shown properly from the start.
        ShowList();
        mView->mScrollRect->Keep(mBuilder->mScrollerSnapshot);

        auto targetOf = [this](int request) -> Node* {
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_SALARY_RELEASE) return mView->mToReleaseBtn.node();
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_SALARY_TOTAL) return mView->mSumUp.node();
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_SALARY_PAY) return mView->mPayBtn.node();
            return Palvo::Base::Drama::LogUnknownRequest(request);
        };
        // `byMainCall`: the main career's call tells the server that the guide has been seen.
        mView->StartRoutine(PlayGuide(mReply->guide, {.byMainCall = true}, PointsAt(*this, targetOf)));
    }

    // ---- Money

    int priceOf(const Player& player) const {
        // A player without an entry in the price list counts as 0, both in his row and in the sum.
        auto* price = mReply->sell_price_list.find([&](auto& one) { return one->uid == player->uniq_id; });
        return price ? (*price)->zizav_coin : 0;
    }

    // Turns the chosen uids into players, keeping their order. Only mShown is searched, so a uid
    // that isn't in the list is left out and the result can be shorter than chosen().
    Array<Player> chosenPlayers() const {
        Array<Player> players(0);
        for (int64_t uid : chosen())
            if (auto* player = mShown.find([&](auto& one) { return one->uniq_id == uid; })) players.add(*player);
        return players;
    }

    // Sums the whole squad from the reply and not mShown, because a player hidden by the filter
    // must be paid too. Chosen players are still included; Refresh takes them off.
    int annualTotal() const {
        int total = 0;
        for (auto& player : mReply->player_detail_list) total += player->salary;
        return total;
    }

    // Asks for the check without its dialog, as both callers report a shortage themselves: Refresh
    // colours the total, and Pay opens a warning.
    static bool HasEnough(int total) {
        constexpr bool kNeedsDialog = true;
        return HasEnufCoin(total, !kNeedsDialog);
    }

    // ---- The list

    void ShowList() {
        // Must be set before the choice is pruned below, since chosenPlayers searches this list.
        mShown = GetSortList(mReply->player_detail_list, kSortMode);
        // The detail of a player leafs through those in the list.
        Open::SetPlayersShown(mShown, UniformSettingGroup(mReply->uniform));
        // Whoever has been filtered out isn't chosen any more.
        chosen() = chosenPlayers().map([](auto& player) { return player->uniq_id; });
        // Counts the whole squad, so a filter doesn't change the number.
        mView->mCountTxt->SetText(
            T("zizav_year_end_player_release_player_count", mReply->player_detail_list.size(), mReply->player_max));
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(kSortMode));
        mView->mScrollRect.Show(mShown, bind(this, &Scene::Fill));
        Refresh();
    }

    // Shows what would remain to be paid if the chosen players left. With salaries of 300, 200 and
    // 100 the total is 600; choosing the second one, priced at 50, makes it 400 and the price 50.
    void Refresh() {
        int total = annualTotal();
        int price = 0;
        for (auto& player : chosenPlayers()) {
            total -= player->salary;
            price += priceOf(player);
        }

        String annual = LocalizedNumberFormat(total);
        // The total is coloured as too high only in the mode that has the pay button.
        bool canPayHere = !isReleasing();
        if (canPayHere && !HasEnough(total)) annual = "<color=bad>" + annual + "</color>";
        mView->mTitleTxt->SetText(
            T(isReleasing() ? "zizav_year_end_player_release_view_title" : "zizav_year_end_player_release_view_title_annual"));
        mView->mAnnualTotal->UpdateView(T("zizav_year_end_player_release_annual_total"), Staff::CoinTag() + annual);
        mView->mPriceTotal->UpdateView(T("zizav_year_end_player_release_price"), Staff::CoinTag() + LocalizedNumberFormat(price));

        mView->mPriceTotal->SetActive(isReleasing());
        mView->mToReleaseBtn->SetActive(!isReleasing());
        mView->mPayBtn->SetActive(!isReleasing());
        // With nobody chosen, the user can only go back. With a choice, he can only release.
        mView->mNegativeBtn->SetActive(isReleasing() && chosen().empty());
        // Fades in with the first choice. Further taps find it active and leave it as it is.
        SetShown(*mView->mPositiveBtn.node(), isReleasing() && !chosen().empty());
        // One tap can alter many rows. If the first of three chosen players is taken out, numbers
        // 2 and 3 become 1 and 2; the tenth choice dims all who aren't chosen.
        mView->mScrollRect->Refresh();
        AllowBuying(!isReleasing());
    }

    // Whether energy and CP can be bought from the header.
    static void AllowBuying(bool isAllowed) {
        // The header is a single shared instance, so what is set here outlasts this page until it
        // is set again.
        Header::instance().mCpPlusBtn->SetInteractable(isAllowed);
        Header::instance().mStaminaGauge->SetInteractable(isAllowed);
    }

    // Leaving in the middle of releasing would otherwise keep the shared header's buttons switched
    // off on other pages.
    void OnDestroyScene() override {
        if (isReleasing()) AllowBuying(true);
        Screen::OnDestroyScene();
    }

    // The first reason that applies, or an empty string if the player may be released. isSalable
    // depends on that emptiness, so a new reason added here also blocks the choice.
    String whyNot(const Player& player) const {
        // Players of the main career are rented, which is said below.
        if (IsZIzav(player) && (player->f_lock == 1 || player->is_loan == 1)) return T("zizav_year_end_player_release_is_locked");
        // This key does end with a blank.
        if (mReply->rental_list.contains(player->uniq_id)) return T("zizav_year_end_player_release_is_rental ");
        if (mReply->player_uid_list_in_national.contains(player->uniq_id)) return T("zizav_year_end_player_release_is_intlc");
        return "";
    }

    // Rental goes before national duty, as in whyNot. A player who is merely locked or on loan
    // gets no cover; the words in his row tell why.
    Card::Label coverOf(const Player& player) const {
        if (mReply->rental_list.contains(player->uniq_id)) return Card::Label::isRental;
        return mReply->player_uid_list_in_national.contains(player->uniq_id) ? Card::Label::isINTLC : Card::Label::None;
    }

    // With nine chosen, a tenth can be added. With ten, the others are refused, but the chosen
    // ones still pass, so that they can be taken out again.
    bool isSalable(const Player& player) const {
        return whyNot(player).empty() && (chosen().size() < kMostChosen || chosen().contains(player->uniq_id));
    }

    void Fill(ListItem& item, SSvPlayerDetail& listed) {
        Player player = &listed;
        // If the choice is 71, 35, the player with uid 35 has index 1 and gets number 2. A uid
        // that isn't found gives -1 and thus 0.
        int number = chosen().indexOf(player->uniq_id) + 1;  // in the order of choice; 0 for a player who isn't chosen
        bool isDimmed = isReleasing() && !isSalable(player);

        Callback<> choose;  // none while he can't be chosen: a tap on him isn't heard then
        if (isReleasing() && isSalable(player)) choose = bind(this, [this, player] { Choose(player); });

        // Has to run before the cover label is set, because IsDim reads the panel's state. The
        // callback fills the rows again after a fade out, which then removes the cover. That
        // second pass changes nothing in Dim, so it doesn't repeat itself.
        item.Dim(player, isDimmed, bind(this, [this] { mView->mScrollRect->Refresh(); }));
        item.mShield->PopulateData(player, Card::DisplayMode(mBuilder->mShieldDispMode));
        item.mShield->mOnClick = choose;
        item.mShield->SetNumber(number);
        item.mShield->SetCoverLabel(item.IsDim() ? coverOf(player) : Card::Label::None);  // stays as long as the panel
        item.mModeMark->Set(IsZIzav(player) ? Shared::ModeSpriteSelect::DEvazad : Shared::ModeSpriteSelect::KLD);

        item.mNameTxt->SetText(player->name);
        item.mAnnualTxt->SetText(T("zizav_year_end_player_release_annual") + "  " + LocalizedNumberFormat(player->salary));
        item.mPriceTxt->SetText(T("zizav_year_end_player_release_price") + "  " + LocalizedNumberFormat(priceOf(player)));
        SetShown(*item.mPriceTxt.node(), isReleasing());
        item.mReasonTxt->SetText(whyNot(player));
        // A row dimmed merely because ten others are chosen has no reason to show.
        item.mReasonTxt->SetActive(isReleasing() && !whyNot(player).empty());
        item.node().GetComponent<Image>()->SetColor(number > 0 ? kCream : kWhite);
        // The row takes the same callback as the card, so a tap on the words chooses him too.
        EventListener::Get(item.node()).mOnClick = choose;
    }

    void Choose(const Player& player) {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
        // A tap toggles: remove reports whether he was there, and only a newcomer is added, at the
        // end, with the highest number.
        bool wasChosen = chosen().remove(player->uniq_id);
        if (!wasChosen) chosen().add(player->uniq_id);
        Refresh();
    }

    void SetOperation(Operation operation) {
        mBuilder->mOperation = operation;
        // Neither mode takes over a choice from the other. Clearing before Refresh makes the
        // totals start from the full squad.
        chosen().clear();
        Refresh();
        TweenAlpha::Get(*mView->mSumUp.node(), "animIn", 0, 1).FromTo(0, 1, kFade);
    }

    void SwitchCards() {
        DaskExtensions::DissolveScreen();
        Array<int> modes = {Card::MixMode, Card::ConditionGradeRank, Card::PlayStyle, Card::Tactics, Card::NationalFlag};
        // From the last mode, index 4, this gives 5, and 5 % 5 is 0. A mode that isn't in the
        // array gives -1 + 1 = 0, so it also leads to the first.
        int next = modes.indexOf(mBuilder->mShieldDispMode) + 1;
        mBuilder->mShieldDispMode = modes[next % modes.size()];  // the first mode follows the last one
        Refresh();
    }

    void Sort() {
        auto window = New<SortWindow::Builder>();
        window->mList = kSortMode;
        // The window gets the whole squad, not the filtered list, so that a filter can be widened
        // again.
        window->mPlayerList = mReply->player_detail_list;
        window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder&) {
            chosen().clear();
            ShowList();
        });
        window->AddScene();
    }

    // ---- Releasing and paying

    void Release() {
        // Nothing is removed here. The window reports through mOnSold, a dialog shows its message,
        // and only that dialog's callback updates the list.
        auto window = New<ZIzavSellConfirm::Builder>();
        window->mPlayerList = chosenPlayers();
        window->mSellPrice = mReply->sell_price_list;
        window->mIsSalePlayer = false;  // they are released, since the season is over
        window->mOnSold = bind(this, [this](const String& message, const Ref<wire::Record>& reply) {
            QuickDialog(message, bind(this, [this, reply] { RemovePlayerAndUpdate(reply); }));
        });
        window->AddScene();
    }

    void RemovePlayerAndUpdate(const Ref<wire::Record>& reply) {
        auto national = mReply->player_uid_list_in_national;  // stays as it is, since none of its players can have been released
        // Lays the new reply over mReply, from which all the rest of the page reads. It would
        // overwrite the national list too, hence the copy around it.
        copySameFields(*reply, *mReply);
        mReply->player_uid_list_in_national = national;
        Util::Resource::PlayResourceAnim(mReply->resource);
        // Uids that are no longer listed drop out of the choice here. Once none is left, Refresh
        // offers the way back in place of the release button.
        ShowList();
    }

    Routine Pay() {
        // The full sum is right here, since the pay button belongs to the mode in which the choice
        // has been cleared.
        Dialog::Cost cost = {Dialog::Resource::ZMoney, annualTotal()};
        // The pay button stays active even if the money is short, so the check is made here,
        // before any question or request.
        if (!HasEnough(cost.required)) {
            auto warning = Dialog::ArgumentType7(T("zizav_year_end_player_release_insufficient_funds_warning"), cost);
            warning->buttons = Dialog::OK();
            warning->ownedColor = "ff1792";  // pink, as a warning: he owns too little
            co_return warning->AddScene();
        }

        // A refusal ends the routine before anything is sent to the server.
        if (!co_await Confirm(Dialog::ArgumentType7(T("zizav_year_end_player_release_pay_confirm_dialog"), cost))) co_return;
        auto reply = co_await Job(ZIzavYearEndPaySalaryExecRequest::Create());
        Util::Resource::PlayResourceAnim(reply->resource);
        Context::SetZIzavDramaPlayPhase(reply->zizav_drama_play_phase_list);
        New<ReviewYear::Builder>()->ChangeSceneNoReturn();
    }

    // While releasing, going back leads to the paying mode and drops the choice; from there it
    // leaves the page.
    void OnBack2PreviousScene() override {
        if (isReleasing()) SetOperation(Operation::Annual);
        else Screen::OnBack2PreviousScene();
    }

    Ref<ZIzavYearEndPaySalaryListResponse> mReply;
    // The sorted and filtered players, in the order of the rows. ShowList renews it whenever
    // mReply or the filter has changed.
    Array<Player> mShown;
};

// ---- Looks

void ListItem::Dress() {
    card(row(node(), {.x = 14, .y = 8}, 16));
    // The panel comes after the card and before the words, which are added further down, so it is
    // drawn over the one and under the other.
    put(node(), mShield, mDimPanel);
    room(*mShield.node(), {.width = 102, .height = 136, .growX = 0});

    // Taken out of the row's layout so that it can cover the whole row instead of getting a place
    // beside the card.
    mDimPanel.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    mDimPanel.node()->Fill();
    mDimPanel->SetColor(faded(kNight, .3f));
    mDimPanel->SetShape({.radius = kRound});
    // Taps must reach the card and the row beneath, also while the panel is still fading out over
    // a player who can be chosen again.
    mDimPanel->SetCatchesRays(false);

    Node& words = column(box(node()), {}, 2, kLeft);
    room(words, {.width = 420, .growX = 1});
    put(row(box(words), {}, 8, kLeft), mModeMark, mNameTxt);
    sized(mModeMark, 32, 32);
    put(words, mAnnualTxt, mPriceTxt, mReasonTxt);
    say(mNameTxt, 28, kInk, kLeft);
    room(*mNameTxt.node(), {.width = 300, .growX = 1});
    say(mAnnualTxt, 24, kInk, kLeft, kRegular);
    say(mPriceTxt, 24, kGood, kLeft);
    say(mReasonTxt, 21, kBad, kLeft);
}

SCREEN("Prefabs/Home/zizav_year_end_player_release", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::ZIzavYearEndPlayerRelease
