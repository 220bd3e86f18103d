// What one gets for coming back: a card with its days, or what passes bring.
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/ClWearData.h"
#include "model/ext/LoginStamps.h"
#include "model/ext/Prizes.h"
#include "model/open/Home.h"
#include "scenes/home/BonusItem.h"
#include "shell/Destination.h"
#include "shell/scene/Screen.h"
#include "ui/Background.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes::LoginBonus::New_ {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Home;
using PALVO::Server::Define::GameDef;
using Card = SSvLoginStampResult;
using Days = Array<Ref<SSvLoginStampAllItem>>;

constexpr int kDaysInPage = 15;
constexpr int kReceivedSlots = 4;  // for what an older card has given already

// What each kind of pass brings its owner.
constexpr std::pair<int, const char*> kPassPictures[] = {
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_LOGIN_BONUS, "calendar-check-o"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_BONUS, "user"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_BUILD_BONUS, "building"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_RICH_BONUS, "users"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_DASH_BONUS, "bolt"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_LOGIN_SPECIAL_BONUS, "gift"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_GREAT_BONUS, "star"},
    {GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_QUICK_BONUS, "fast-forward"},
};

struct PassBonusItem : Component {
    ELEMENT(Image, mPassImg, icon("id-card-o"), span(.16f));
    ELEMENT(Label, mPassTxt, span(.64f));
    ELEMENT(BonusItem, mStamp, span(.2f));
};

// The special day of a card, for which it is worth coming back.
struct PickupBonus : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mDateText);
    ELEMENT(Label, mItemText);
    ELEMENT(Label, mRemainDateInfoText);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mBgImg, behind);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(RawImage, mBannerImg, span(1), tall(120));
    ELEMENT(Label, mDateInfoTxt);
    ELEMENT(BonusItem[kReceivedSlots], mReceivedBonus, span(.25f));
    ELEMENT(PickupBonus, mPickupBonus);
    ELEMENT(Label, mPickupInfoTxt);
    ELEMENT(Template<PassBonusItem>, mPassItem);
    ELEMENT(BonusItem[kDaysInPage], mItems, span(.2f));
    ELEMENT(Image[kDaysInPage - 1], mArrows);
    ELEMENT(Label, mCalendarPageTxt, note);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Label, mMsgInfoTxt);
    ELEMENT(Button, mPrevDayBtn, text("login_bonus_normal_prev_btntext"));
    ELEMENT(Button, mNextDayBtn, text("login_bonus_normal_next_btntext"));
    ELEMENT(Nested<Button>, mPassShopBtnPi);
    ELEMENT(Nested<Button>, mOkBtnPi, filled);

    void PlaceArrows();  // from each day to the next

    Callback<> onShown;
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
        std::exchange(onShown, {})();
    }
};

// Older cards say the same in other records.
Days daysOf(const Card& card) {
    if (card.dialog_type != GameDef::LOGIN_STAMP_DIALOG_TYPE_OLD) return card.all_item_list;
    return card.item_list.map([](auto& old) {
        auto day = New<SSvLoginStampAllItem>();
        copySameFields(*old, *day);
        if (old->prize) day->prize_list = {old->prize};
        return day;
    });
}

bool endsSoon(const Card& pass) { return pass.extension == 1; }  // the user is asked to renew it

class Scene : public Screen<Builder, View> {
    void Load() override {
        if (!card().banner_img.empty()) AddJob(card().banner_img + ".png");
        mKind = LoginStampKindOf(card());
        AddJob(background());
    }

    const char* background() const {
        return mKind == LoginStampKind::Event ? "bg_drama_arena.png" : "bg_premium_scout_desk1.png";
    }

    void Show() override {
        LoadAsync(*mView->mBgImg, background());
        mView->PlaceArrows();
        mDays = daysOf(card());
        for (auto* button : {mView->mPrevDayBtn.get(), mView->mNextDayBtn.get(), mView->mPassShopBtnPi.get()})
            button->SetActive(false);
        mView->mPickupBonus->SetActive(false);
        if (mKind == LoginStampKind::Pass) ShowPasses();
        else ShowCard();

        // The button of a calendar doesn't only close it, but shows today's prizes first.
        mView->mOkBtnPi->SetText(T(isCalendar() ? "common_ok" : "common_close"));
        mView->mOkBtnPi->onClick = bind(this, &Scene::Close);
        mView->onShown = bind(this, [this] { PlayGetAnim(); });
    }

    const Card& card() const { return *mBuilder->mStampResultList[0]; }  // only passes come several at a time
    bool isOld() const { return card().dialog_type == GameDef::LOGIN_STAMP_DIALOG_TYPE_OLD; }
    bool isCalendar() const { return mKind != LoginStampKind::Pass && !isOld(); }  // newer cards, whose days can be opened

    // The place of today's prize among the days; kNoDay when the card has none for today.
    static constexpr int kNoDay = -1;
    int today() const {
        auto* day = mDays.find([](auto& one) { return one->state == BonusItem::Today; });
        return day ? int(day - mDays.begin()) : kNoDay;
    }

    // ---- Passes

    void ShowPasses() {
        mView->mTitleTxt->SetText(T("login_bonus_pass_title"));
        for (auto& pass : mBuilder->mStampResultList) {
            ShowPass(*pass);
            if (endsSoon(*pass)) OfferPass(*pass);
        }
        for (auto& slot : mView->mItems) slot->SetActive(false);
        for (auto& slot : mView->mReceivedBonus) slot->SetActive(false);
        mView->mBannerImg->SetActive(false);
    }

    void ShowPass(const Card& pass) {
        auto* day = pass.all_item_list.find([](auto& one) { return one->state == BonusItem::Today; });
        if (!day) return;
        PassBonusItem* row = mView->mPassItem.Clone();
        mPassItemList.add(row);
        Color date = endsSoon(pass) ? ColorDef::TextColor_Red : ColorDef::TextColor_White;
        row->mStamp->Show(**day, {.frame = palette::kPanel, .dayPlate = palette::kNight, .date = date});
        row->mPassTxt->SetText(pass.name);
        for (auto& [type, picture] : kPassPictures) {
            if (type != pass.type) continue;
            Shape shape = row->mPassImg->shape();
            shape.icon = picture;
            row->mPassImg->SetShape(shape);
        }
    }

    void OfferPass(const Card& pass) {
        mView->mDateInfoTxt->SetText(T("login_bonus_pass_notice"));
        mView->mPassShopBtnPi->SetActive(true);
        mView->mPassShopBtnPi->SetText(pass.destination_button_msg);
        mView->mPassShopBtnPi->onClick = Shared::DestinationUtil::GetNextScene({.type = pass.destination_type});
    }

    // ---- Cards

    void ShowCard() {
        bool isEvent = mKind == LoginStampKind::Event;
        mView->mTitleTxt->SetText(card().name);
        String dates = "";
        if (isEvent) dates = card().term_info;
        else if (isOld()) dates = card().date_info;
        mView->mDateInfoTxt->SetText(dates);
        mView->mInfoTxt->SetText(isOld() ? card().info : T("login_bonus_normal_sentbox_notice"));
        mView->mMsgInfoTxt->SetText(isOld() ? card().msg_info : T("login_bonus_normal_detail_notice"));

        bool hasBanner = isEvent && !card().banner_img.empty();
        mView->mBannerImg->SetActive(hasBanner);
        if (hasBanner) LoadAsync(*mView->mBannerImg, card().banner_img + ".png");

        if (isEvent && isOld()) mView->mPickupInfoTxt->SetText(card().pickup_info);
        bool hasArrows = isOld() && !isEvent;  // from day to day, on the older everyday cards
        for (auto& arrow : mView->mArrows) arrow->SetActive(hasArrows);
        ShowReceived();
        ShowPickup();
        int firstSeen = std::max(today(), 0);
        ShowPage(firstSeen / kDaysInPage);
    }

    void ShowReceived() {
        FillSlots(mView->mReceivedBonus, isOld() ? card().prize_list : nullptr, [](BonusItem& slot, SSvPrizeDialogCell& cell) {
            auto received = New<SSvLoginStampAllItem>();
            received->prize_list = {&cell};
            auto style = BonusItem::StyleOf(*received, LoginStampKind::Normal);
            style.framesStamp = true;
            slot.Show(*received, style);
            slot.SetTap({});  // nothing happens
        });
    }

    // The last special day of the card. An older card names the prize of this day apart from its days.
    void ShowPickup() {
        int special = -1;
        for (int i = 0; i < mDays.size(); ++i)
            if (mDays[i]->is_pickup == GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL) special = i;
        Ref<SSvPrizeDialogCell> cell;
        if (isOld()) cell = card().pickup_prize_list.get(0);
        else if (special >= 0 && mKind == LoginStampKind::Normal) cell = mDays[special]->prize_list.get(0);

        mView->mPickupBonus->SetActive(bool(cell));
        if (!cell) return;

        int daysLeft = today() == kNoDay ? 0 : mDays.size() - 1 - today();  // a card ends with its special day
        PickupBonus& pickup = *mView->mPickupBonus;
        pickup.mIcon->SetUp(cell);
        pickup.mDateText->SetText(isOld() ? card().pickup_remain_date : mDays[special]->date);
        if (isOld()) return;

        pickup.mItemText->SetText(GetPrizeName(cell->prize));
        pickup.mRemainDateInfoText->SetText(T("login_bonus_limit_day_bonus", daysLeft));
        pickup.mIcon->SetClickEvent(
            bind(this, [this, special] { OpenDay(mDays[special], LoginBonusItemList::LOGINBONUS_TYPE::ITEMLIST); }));
    }

    void ShowPage(int page) {
        mPage = page;
        Days days(0);
        for (int i = page * kDaysInPage; i < std::min((page + 1) * kDaysInPage, mDays.size()); ++i) days.add(mDays[i]);
        FillSlots(mView->mItems, days, bind(this, &Scene::ShowDay));
        int pages = (mDays.size() + kDaysInPage - 1) / kDaysInPage;
        if (pages > 1) mView->mCalendarPageTxt->SetText(T("login_bonus_calendar_page", page + 1, pages));
        mView->mPrevDayBtn->SetActive(page > 0);
        mView->mNextDayBtn->SetActive((page + 1) * kDaysInPage < mDays.size());
        mView->mPrevDayBtn->onClick = bind(this, [this] { ShowPage(mPage - 1); });
        mView->mNextDayBtn->onClick = bind(this, [this] { ShowPage(mPage + 1); });
    }

    // A day of a calendar lists its prizes until they have been received.
    void ShowDay(BonusItem& slot, SSvLoginStampAllItem& day) {
        auto style = BonusItem::StyleOf(day, mKind);
        if (isOld() && day.is_pickup) style.marksToday = false;  // the frame of a special day takes the place of today's
        slot.Show(day, style);
        if (day.state == BonusItem::Today && mIsTodayStamped) slot.Stamp();
        if (!isCalendar()) return;

        bool isListed = day.state == BonusItem::Today || day.state == BonusItem::ToCome;
        auto list = [this, tapped = Ref<SSvLoginStampAllItem>(&day)] {
            OpenDay(tapped, LoginBonusItemList::LOGINBONUS_TYPE::ITEMLIST);
        };
        slot.SetTap(isListed ? bind(this, list) : Callback<>());
    }

    // ---- What happens

    // One stamp after the other; that of today comes last.
    Routine PlayGetAnim() {
        for (auto& row : mPassItemList) co_await row->mStamp->AnimGet();
        for (auto& slot : mView->mReceivedBonus)
            if (slot->node().active()) co_await slot->AnimGet();
        mIsTodayStamped = true;  // before the stamp comes down, as the user may turn the page meanwhile
        bool isTodaySeen = today() != kNoDay && today() / kDaysInPage == mPage;
        if (isTodaySeen) co_await mView->mItems[today() % kDaysInPage]->AnimGet();
    }

    void OpenDay(const Ref<SSvLoginStampAllItem>& day, LoginBonusItemList::LOGINBONUS_TYPE type, const Callback<>& closed = {}) {
        auto list = New<LoginBonusItemList::Builder>();
        list->mDay = day;
        list->mDialogType = type;
        list->mCloseDelegate = closed;
        list->AddScene();
    }

    // Whoever leaves a card is shown what he has got today.
    void OnBack2PreviousScene() override {
        bool tellsMore = isCalendar() && !mBuilder->mIsSkipLoginRewardDetail && today() != kNoDay;
        bool wasTold = std::exchange(mCloseDialog, true);
        if (wasTold || !tellsMore) return Screen::OnBack2PreviousScene();
        OpenDay(mDays[today()], LoginBonusItemList::LOGINBONUS_TYPE::GET_ITEMLIST, bind(this, &Scene::Close));
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }

    LoginStampKind mKind = LoginStampKind::Normal;
    Days mDays;
    Array<Handle<PassBonusItem>> mPassItemList;
    int mPage = -1;                // the page of days that is shown; -1 for passes, which have none
    bool mIsTodayStamped = false;  // whether the stamp of today has been put on, so that another page doesn't repeat it
    bool mCloseDialog = false;     // whether the next way back closes the card
};

// ---- Looks

void PickupBonus::Dress() {
    using namespace engine::kit;
    put(row(plate(node(), kPanel), {.x = 16, .y = 10}, 16), mIcon);
    sized(mIcon, 110, 110);
    Node& words = put(column(box(node()), {}, 2, kLeft), mDateText, mItemText, mRemainDateInfoText);
    room(words, {.width = 0, .growX = 1});
    say(mDateText, 22, kFaint, kLeft, kRegular);
    say(mItemText, 32, kInk, kLeft);
    say(mRemainDateInfoText, 24, kWarning, kLeft);
}

// An arrow belongs to the day that it points at, and comes and goes with it.
void View::PlaceArrows() {
    using namespace engine::kit;
    constexpr float kSize = 40;
    for (int i = 0; i < mArrows.size(); ++i) {
        Node& arrow = *mArrows[i].node();
        arrow.SetParent(&mItems[i + 1]->node());
        arrow.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
        dock(arrow, {0, .5f}, {-(kSize + kGap) / 2, 0}, {kSize, kSize});
        mArrows[i]->SetColor(kNothing);
        mArrows[i]->SetShape({.icon = "caret-right", .iconShare = 1, .iconColor = kFaint});
    }
}

SCREEN("Prefabs/Home/win_login_bonus_normal_30days")

}  // namespace
}  // namespace Palvo::Scenes::LoginBonus::New_
