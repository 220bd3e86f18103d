#include "shell/Header.h"

#include "api/Club.h"
#include "api/Prize.h"
#include "engine/Clock.h"
#include "engine/ui/Canvas.h"
#include "model/Context.h"
#include "ui/Sound.h"
#include "ui/ViewBase.h"

using namespace Palvo;

namespace {

constexpr int kOrder = 10, kCountCue = 10, kCountedCue = 11;
constexpr float kCountTime = .8f;
constexpr Color kNight = Color::hex(0x18243C), kGold = Color::hex(0xF2B134), kIce = Color::hex(0x6FC3FF);
constexpr Color kQuiet = Color::hex(0xC4CEDD), kWhite;

constexpr struct { const char *icon, *text; } kFacilities[Header::Max] = {
    {"home", "header_home"}, {"user-plus", "header_human_affair"}, {"futbol-o", "header_team"},
    {"search", "header_scout"}, {"shopping-cart", "header_shop"}, {"bars", "header_menu"},
};

Node* bar(const char* name, Node& parent, float height, float edge) {
    Node* made = Node::Create(name, &parent);
    made->SetAnchorMin({0, edge});
    made->SetAnchorMax({1, edge});
    made->SetPivot({.5f, edge});
    made->SetSizeDelta({0, height});
    made->SetAnchoredPosition({0, 0});
    made->AddComponent<Image>()->SetColor(kNight);
    return made;
}

Node* spot(const char* name, Node& parent, Rect place) {
    Node* made = Node::Create(name, &parent);
    made->SetAnchorMin({0, 0});
    made->SetAnchorMax({0, 0});
    made->SetPivot({0, 0});
    made->SetSizeDelta({place.width, place.height});
    made->SetAnchoredPosition({place.x, place.y});
    return made;
}

Image* icon(Node& node, const char* name, float size, Color color) {
    Image* image = node.AddComponent<Image>();
    image->SetColor({0, 0, 0, 0});
    image->SetCatchesRays(false);
    Shape shape;
    shape.icon = name, shape.iconColor = color;
    image->SetShape(shape);
    return image;
}

Label* words(Node& node, float size, Color color, TextAlign align, FontStyle weight = FontStyle::Bold) {
    Label* label = node.AddComponent<Label>();
    TextStyle style;
    style.size = size, style.color = color, style.align = align, style.style = weight, style.wrap = false;
    style.bestFit = true, style.minSize = 14, style.maxSize = size;
    label->SetStyle(style);
    return label;
}

}  // namespace

Header& Header::instance() {
    static Handle<Header> one;
    if (!one) {
        Node* node = Node::Create("CanvasHeader", Node::KeptRoot());
        node->Fill();
        node->AddComponent<Canvas>()->SetSortingOrder(kOrder);
        node->AddComponent<GroupAlpha>();
        one = node->AddComponent<Header>();
    }
    return *one;
}

void Header::OnCreate() {
    Node* top = bar("Top", node(), kTopHeight, 1);
    icon(*spot("EmblemImg", *top, {20, 24, 52, 52}), "shield", 34, kGold);
    mClubTxt = words(*spot("mClubTxt", *top, {80, 24, 220, 52}), 26, kWhite, TextAlign::MiddleLeft);
    icon(*spot("StaminaImg", *top, {308, 24, 40, 52}), "bolt", 28, kGold);
    mStaminaTxt = words(*spot("mStaminaTxt", *top, {350, 24, 80, 52}), 24, kWhite, TextAlign::MiddleLeft);
    icon(*spot("CoinImg", *top, {436, 24, 44, 52}), "money", 32, kGold);
    mCoinTxt = words(*spot("mCoinTxt", *top, {486, 24, 130, 52}), 26, kWhite, TextAlign::MiddleLeft);
    icon(*spot("CpImg", *top, {622, 24, 40, 52}), "diamond", 30, kIce);
    mCpTxt = words(*spot("mCpTxt", *top, {668, 24, 76, 52}), 26, kWhite, TextAlign::MiddleLeft);
    mTopGo = top;

    Node* footer = bar("Footer", node(), kFooterHeight, 0);
    for (int i = 0; i < Max; ++i) {
        Node* tab = spot(kFacilities[i].text, *footer, {110 + float(i) * 106, 0, 106, kFooterHeight});
        tab->AddComponent<Image>()->SetColor({0, 0, 0, 0});
        icon(*spot("Icon", *tab, {23, 46, 60, 56}), kFacilities[i].icon, 34, kQuiet);
        words(*spot("Text", *tab, {3, 8, 100, 34}), 20, kQuiet, TextAlign::MiddleCenter, FontStyle::Normal)->SetText(T(kFacilities[i].text));
        mTabs[i] = tab->AddComponent<Button>();
        mTabs[i]->onClick = bind(this, [i] { GoTo(Facilities(i)); });
    }
    mFooterGo = footer;

    Node* back = spot("back", node(), {12, 18, 84, 84});
    Image* plate = back->AddComponent<Image>();
    plate->SetColor(Color::hex(0x24365E));
    Shape shape;
    shape.radius = 16, shape.icon = "chevron-left", shape.iconColor = kWhite;
    plate->SetShape(shape);
    mBkBtn = back->AddComponent<Button>();
    for (Node* part : {top, footer, back}) part->SetActive(false);     // until a view wants them

    Context::onResourcesChanged += bind(this, &Header::UpdateView);
}

void Header::Register(const Bars& bars) {
    node().SetActive(true);
    mTopGo->SetActive(bars.top != NoTop);
    mFooterGo->SetActive(bars.footer);
    mBkBtn->SetActive(bool(bars.back));
    mBkBtn->onClick = bars.back;
    if (bars.tab != None) mCurrFacilities = bars.tab;
    for (int i = 0; i < Max; ++i) {
        Color color = i == mCurrFacilities ? kGold : kQuiet;
        Image* image = mTabs[i]->node().Find("Icon")->GetComponent<Image>();
        Shape shape = image->shape();
        shape.iconColor = color;
        image->SetShape(shape);
        mTabs[i]->node().Find("Text")->GetComponent<Label>()->SetColor(color);
    }
    SetInteractable(true);
    UpdateView();
}

void Header::UnregisterViewAndRemoveBkBtnCb() { mBkBtn->onClick = {}; }
void Header::Hide() { node().SetActive(false); }
void Header::SetInteractable(bool interactable) { node().GetComponent<GroupAlpha>()->SetInteractable(interactable); }

void Header::UpdateView() {
    if (auto& club = Context::GetClubInfo()) mClubTxt->SetText(club->club_name);
    auto& info = Context::GetResourceInfo();
    if (!info) return;
    mShown = {info->coin, info->cp};
    Write(mShown);
    mStaminaTxt->SetText(Format::text("{0}/{1}", info->sche_en, info->sche_en_max));
}

void Header::Write(const Amounts& amounts) {
    mCoinTxt->SetText(Format::text("{0:N0}", amounts.coin));
    mCpTxt->SetText(Format::text("{0:N0}", amounts.cp));
}

void Header::Count(const Callback<>& change, const Callback<>& done) {
    EndCount();
    mFrom = mShown;
    change();
    mCountDone = done;
    mCounted = 0;
    if (mFrom == mShown || !running()) return EndCount();
    Write(mFrom);
    Sound::PalvoSound::PlaySe(kCountCue);
}

void Header::OnFrame() {
    if (mCounted < 0) return;
    mCounted += Clock::deltaTime();
    float share = std::min(mCounted / kCountTime, 1.f);
    auto between = [share](int from, int to) { return from + int(double(to - from) * share); };
    Write({between(mFrom.coin, mShown.coin), between(mFrom.cp, mShown.cp)});
    if (share < 1) return;
    Sound::PalvoSound::PlaySe(kCountedCue);
    EndCount();
}

void Header::EndCount() {
    if (mCounted < 0) return;
    mCounted = -1;
    Write(mShown);
    std::exchange(mCountDone, {})();
}

namespace DaskExtensions {

void headerTransitionBegins() { Header::instance().SetInteractable(false); }
void headerForgetsView() { Header::instance().UnregisterViewAndRemoveBkBtnCb(); }

}  // namespace DaskExtensions
