#include "shell/Header.h"

#include "api/ByMode.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenArea.h"
#include "engine/ui/Template.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/ext/Countdown.h"
#include "model/open/Nurture.h"
#include "shell/Webview.h"
#include "shell/header/BtmTab.h"
#include "shell/header/MenuSwitch.h"
#include "shell/header/Navigation.h"
#include "ui/Moves.h"
#include "ui/Tween.h"
#include "ui/ViewBase.h"
#include "widgets/StaminaGauge.h"

using namespace Palvo;

namespace {

constexpr int kCanvasOrder = 10;    // the header lies over the screens
constexpr int kTicketHelp = 11;     // the page of the help on the tickets of rooms
constexpr float kModePause = .6f;   // seconds without bars while the career changes
constexpr float kFooter = 116;      // the height of the footer
constexpr float kLowered = 53;      // the footer is lower by so much on screens without facilities
constexpr float kLeaveFade = .15f;  // seconds; a bar that leaves is gone before its slide has ended

constexpr int kNoLock = 0;
constexpr struct {
    Header::Facilities tab;
    int badge, lock;
} kTabs[] = {
    {Header::Home, GameDef::MENU_BADGE_TYPE_GLOBAL_HOME, kNoLock},
    {Header::HumanAffair, GameDef::MENU_BADGE_TYPE_GLOBAL_HR, kNoLock},
    {Header::TeamFormation, GameDef::MENU_BADGE_TYPE_GLOBAL_TEAM, GameDef::MENU_LOCK_TYPE_TEAM_TOP},
    {Header::Scout, GameDef::MENU_BADGE_TYPE_GLOBAL_GACHA, kNoLock},
    {Header::Shop, GameDef::MENU_BADGE_TYPE_HOME_SHOP, GameDef::MENU_LOCK_TYPE_CP_SHOP},
    {Header::Menu, GameDef::MENU_BADGE_TYPE_GLOBAL_MENU, kNoLock},
};

// The colours of a game mode: its bars, and the light end of its pages.
struct ModeColors {
    Color bars, pages;
};
// The colours of the main career, and those of the second one.
constexpr ModeColors kModes[] = {{palette::kNavy, palette::kDusk}, {Color::hex(0x3A1730), Color::hex(0x6A1F4B)}};

// The slide of a bar to its place, from beyond its edge of the screen: twice its height away, to be beyond a notch, too.
TweenPos& slideOf(Node& bar) {
    Vec3 away = {0, bar.rect().height * (bar.GetComponent<ScreenBar>()->upper ? 2 : -2), 0};
    return TweenPos::Get(bar, "Slide", away, {});
}

TweenAlpha& fadeOf(Node& node) { return TweenAlpha::Get(node, "Fade", 0, 1); }

// Lets a bar come in from its edge of the screen.
void show(Node& bar, float delay) {
    TweenPos& move = slideOf(bar);
    TweenAlpha& fade = fadeOf(bar);
    move.SetEndCb({});  // a bar that was just leaving would be switched off at the end
    fade.CanvasGroup().SetBlocksRays(true);
    bar.GetComponent<ScreenBar>()->SetEnabled(true);
    bar.SetActive(true);
    if (delay > 0) {  // the career has changed: even a bar that is there already comes in anew
        move.FromTo(*move.mFrom, *move.mTo, {}, delay);
        fade.FromTo(*fade.mFrom, *fade.mTo, {}, delay);
    } else {
        move.Play();
        fade.Play();
    }
}

void hide(Node& bar, Header::Exit exit) {
    if (!bar.active()) return;
    TweenPos& move = slideOf(bar);
    TweenAlpha& fade = fadeOf(bar);
    fade.CanvasGroup().SetBlocksRays(false);  // or a hasty tap would lead away from the page that comes

    auto* room = bar.GetComponent<ScreenBar>();  // pages leave room for the bar while this is enabled
    bool isLeavingAlready = !room->enabled();

    switch (exit) {
        case Header::Exit::Slide:
            room->SetEnabled(false);
            move.SetEndCb(bind(&bar, [&bar] { bar.SetActive(false); }));
            move.Rewind();
            fade.To(*fade.mFrom, kLeaveFade);
            return;
        case Header::Exit::AtOnce:
            room->SetEnabled(false);
            move.SetEndCb({});
            move.Init(*move.mFrom);
            fade.Init(*fade.mFrom);
            bar.SetActive(false);
            return;

        // The page is still seen, and keeps its place. So the bar is only out of sight, until the next screen registers.
        case Header::Exit::SlideBeforePage:
            if (isLeavingAlready) return;
            move.Rewind();
            fade.To(*fade.mFrom, kLeaveFade);
            return;
        case Header::Exit::FadeBelowWindow:
            if (!isLeavingAlready) fade.To(*fade.mFrom, kLeaveFade);
            return;
    }
}

// Gives a bar another colour. If the bar is seen, the old colour passes over into the new one.
void color(Node& bar, Color color) {
    TweenColor& ground = TweenColor::Get(bar, "Ground", color, color);
    if (bar.active()) ground.To(color);
    else ground.Init(color);
}

// Whether the tutorial of either career is going on.
bool isTutorial() { return Base::Tutorial::Manager::IsTutorial() || Base::Tutorial::ZIzav::Manager::IsTutorial(); }

}  // namespace

static Handle<Header> gOne;

Header& Header::instance() {
    if (gOne) return *gOne;
    gOne = CreateFromTemplate<Header>("Prefabs/Common/CanvasHeader", Look::Panel, Node::KeptRoot());
    gOne->node().GetComponent<Canvas>()->SetSortingOrder(kCanvasOrder);
    return *gOne;
}

void Header::DisposeInstanceIfExist() {
    if (Handle<Header> old = std::exchange(gOne, nullptr)) old->node().Destroy();
}

Node* Header::footer() const { return mBkBtn->node().parent(); }

void Header::OnCreate() {
    constexpr bool kAlsoInactive = true;
    for (auto* bar : node().GetComponentsInChildren<ScreenBar>(kAlsoInactive)) bar->SetActive(false);
    for (auto& tab : kTabs) mTabBtns[tab.tab]->onClick = unbound([to = tab.tab] { Navigation::GoTo(to); });

    // While the menu opens or closes, the bars take no taps.
    auto* menuSwitch = node().AddComponent<MenuSwitch>();
    for (auto* bar : node().GetComponentsInChildren<ScreenBar>(kAlsoInactive)) menuSwitch->Guard(bar->node());

    // Months have long names, and many points leave the star challenge's days little room. So their letters get narrower, but stay
    // readable.
    for (Label* label : {mCalendarTxt.get(), mDaysTxt.get()}) {
        TextStyle style = label->style();
        style.fitWidth = style.useMinRatio = true;
        label->SetStyle(style);
    }
    constexpr float kUnset = -1;
    mSpaceObj->GetOrAddComponent<LayoutElement>()->SetFlexible({1, kUnset});

    // The back button's arrow says enough. FitBackButton decides how much room the button has, and where in it the arrow is.
    Node& back = mBkBtn->node();
    Node& arrow = *back.Find("Icon");
    mBkBtn->label()->SetActive(false);
    back.GetComponent<LayoutElement>()->SetFlexible({0, 1});
    engine::kit::pin(arrow, {.5f, .5f}, arrow.GetComponent<LayoutElement>()->preferred());

    mCpPlusBtn->onClick = [] {
        if (isCpSold()) Navigation::GoTo("CpShop");
    };
    mPremiumPassBtn->onClick = bind(this, &Header::OpenPremiumPass);
    mPlayerBtn->onClick = bind(this, &Header::OpenStarPlayer);
    mPlayerListBtn->onClick = bind(this, [this] {
        auto list = New<Scenes::StarChallenge::CompanionSelect::Builder>();
        list->mViewMode = Scenes::StarChallenge::ListType::Confirm;
        if (mBars.players && !RORUR::Scene::Manager::NextScene()) list->ChangeScene();
    });
    mTicketInfoBtn->onClick = [] {
        if (!Webview::ShowHelp(kTicketHelp)) Webview::Show(Base::ConstUrl::s_HELP_URL);
    };

    Context::onResourcesChanged += bind(this, &Header::UpdateView);
    Context::onBadgesChanged += bind(this, &Header::UpdateAllFooterBadges);
}

void Header::Register(const Bars& bars, Exit exit) {
    if (bars.top == NoTop) EndCount();
    mBars = bars;
    if (bars.tab != None) mCurrFacilities = bars.tab;
    bool hasClub = bars.top == EmblemWzHeader || bars.top == EmblemOnly;
    bool hasFooter = bars.footer || bars.back;

    int mode = int(GameMode::Current());
    float delay = mode == mMode ? 0 : kModePause;
    mMode = mode;

    const std::pair<Node*, bool> all[] = {
        {mHeaderBaseGo, hasClub},
        {mStarHeaderBaseGo, bars.top == StarChallenge},
        {mRoomHeaderBaseGo, bars.top == RoomMatch},
        {footer(), hasFooter},
    };
    for (auto& [bar, isShown] : all) {
        bool isEmblemAlone = bar == mHeaderBaseGo.get() && bars.top == EmblemOnly;
        float ground = isEmblemAlone ? 0 : 1;  // how much of the bar's colour is seen
        color(*bar, palette::faded(kModes[mode].bars, ground));
        if (isShown) show(*bar, delay);
        else hide(*bar, exit);
    }

    engine::kit::colorVeils(kModes[mode].pages);  // the grounds of all pages

    mStaminaGauge->mIsHeld = !hasClub;  // while its bar leaves, it doesn't change to another club's energy
    if (bars.top == StarChallenge) mPlayerListBtn->SetInteractable(bars.players);  // while its bar leaves, it doesn't turn grey
    for (Button* plus : std::initializer_list<Button*>{mCpPlusBtn.get(), mStaminaGauge.get(), mStarStaminaGauge.get()})
        plus->SetInteractable(bars.canTopUp);
    UpdateBackButton();
    SetInteractable(true);

    if (hasFooter) UpdateTabs();
    if (hasClub) UpdateClubInfo();
    UpdateView();
}

void Header::UnregisterViewAndRemoveBkBtnCb() { mBkBtn->onClick = {}; }
void Header::Hide(Exit exit) { Register({.top = NoTop, .footer = false}, exit); }
void Header::SetInteractable(bool interactable) { node().GetComponent<MenuSwitch>()->SwitchBars(interactable); }

bool Header::isCpSold() { return !Context::IsLock(GameDef::MENU_LOCK_TYPE_CP_SHOP) && !isTutorial(); }

void Header::SetRecovery(const Callback<>& recovery) {
    mStaminaGauge->onClick = mStarStaminaGauge->onClick = isTutorial() ? Callback<>() : recovery;
}

void Header::UpdateTabs() {
    bool isFooterSeen = fadeOf(*footer()).currentValue() > 0;

    for (auto& tab : kTabs) {
        BtmTab& button = *mTabBtns[tab.tab];
        bool isInCareer = tab.tab != Scout || GameMode::isMainCareer();  // the second career has its scouts under HumanAffair
        bool isShown = mBars.footer && isInCareer;
        if (isShown || isFooterSeen) DaskExtensions::FadeInOrOut(button.node(), isShown);
        else button.SetActive(false);  // or it would shine through while the footer comes in
        if (!isShown) continue;

        engine::Layout::release(button.node());  // back to its place, from which UpdateFooterHeight() may have moved it
        String lock = Context::GetLockMes(tab.lock);
        if (lock.empty()) button.Open(button.onClick);  // takes a lock away; what a tap does stays
        else button.Lock(lock);
        if (!mBars.tabs || (tab.tab == Menu && !mBars.menu)) button.SetInteractable(false);
    }
    MarkTab(mCurrFacilities);
    UpdateAllFooterBadges();
    mSpaceObj->SetActive(!mBars.footer);
    UpdateFooterHeight();
}

// On a screen without facilities, the footer is lower.
void Header::UpdateFooterHeight() {
    Node& bar = *footer();
    float height = mBars.footer ? kFooter : kFooter - kLowered;
    float drop = bar.rect().height - height;  // of its upper edge; negative when that rises
    if (drop == 0) return;

    // The page above gets its new room at once, or it would be laid out in every frame of the slide.
    bar.SetSizeDelta({0, height});
    bar.GetComponent<ScreenBar>()->Adjust();

    bool isInPlace = bar.anchoredPosition() == Vec2();
    if (!isInPlace) return;  // it is already moving there

    // The slide begins with the upper edge where it was.
    slideOf(bar).FromTo({0, drop, 0}, {});
    if (mBars.footer) return;

    // Facilities that are leaving stay where they were, too, though the footer they lie in has just moved by `drop`.
    for (auto& tab : kTabs) {
        Node& leaving = mTabBtns[tab.tab]->node();
        leaving.SetAnchoredPosition(leaving.anchoredPosition() - Vec2{0, drop});
    }
}

void Header::MarkTab(Facilities marked) {
    for (auto& tab : kTabs) mTabBtns[tab.tab]->OnSelect(tab.tab == marked);
}

// The back button fades in and out. While it fades out, nobody can tap it.
void Header::UpdateBackButton() {
    bool isShown = bool(mBars.back);
    mBkBtn->onClick = mBars.back;

    Node& button = mBkBtn->node();
    if (!isShown && !button.active()) return;
    TweenAlpha& fade = fadeOf(button);
    fade.CanvasGroup().SetBlocksRays(isShown);
    fade.SetEndCb(isShown ? Callback<>() : bind(&button, [&button] { button.SetActive(false); }));
    if (isShown) {
        button.SetActive(true);
        fade.Play();
    } else if (footer()->active()) {
        fade.Rewind();
    } else {
        // The footer has left at once, so nothing fades in it any more. Unless hidden here, the button would come back with it.
        fade.Init(*fade.mFrom);
        button.SetActive(false);
    }
    FitBackButton();
}

// Keeps the footer calm while the back button comes or goes.
void Header::FitBackButton() {
    constexpr float kFull = 1.f / (1 + std::size(kTabs));  // its share of the footer: it gets as wide as each of the tabs
    constexpr float kNothing = 1e-6f;                      // 0 would stand for the room that the button wants

    // The more of the button is seen, the more room it has, so that the facilities glide aside for it, and back.
    Node& button = mBkBtn->node();
    auto* room = button.GetComponent<LayoutElement>();
    float share = std::max(fadeOf(button).currentValue() * kFull, kNothing);
    if (share != room->span()) room->SetSpan(share);

    // While the footer slides to a new height, it stands too high or too low, and is painted down to the edge of the screen. The
    // arrow stays in the middle of what is seen.
    float tooHigh = footer()->anchoredPosition().y;
    tooHigh = std::clamp(tooHigh, -kLowered, kLowered);  // only a footer that comes or leaves as a whole is further away
    button.Find("Icon")->SetAnchoredPosition({0, -tooHigh / 2});
}

void Header::UpdateAllFooterBadges() {
    if (!mBars.footer) return;  // what is leaving keeps its badges

    for (auto& tab : kTabs) mTabBtns[tab.tab]->SetBadge(tab.badge);
    auto free = Context::GetBadgeInfo(GameDef::MENU_BADGE_TYPE_GLOBAL_GACHA_IMG_FREE_GACHA);
    bool isFree = free && free->info && (free->info->is_pickup == 1 || free->info->num > 0);
    mTabBtns[Scout]->SetFree(isFree);
}

void Header::SetShopLimitedOffer(
    const Ref<HttpRequest::Common::SSvLimitedOffer>& offer, const Ref<HttpRequest::Common::SSvSaleCpShop>& sale) {
    int64_t saleEnd = HttpRequest::IsOnSale(sale) ? int64_t(sale->end_tm) : 0;
    mTabBtns[Shop]->SetOffers(int64_t(HttpRequest::GetShopOfferEnd(offer, sale)), saleEnd);
}

// For the views, which are below the header and so can't include it.
namespace DaskExtensions {

void headerTransitionBegins() { Header::instance().SetInteractable(false); }
void headerForgetsView() { Header::instance().UnregisterViewAndRemoveBkBtnCb(); }

}  // namespace DaskExtensions
