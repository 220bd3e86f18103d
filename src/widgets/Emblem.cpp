/*
 * Turns ids and division data into picture names and loads these into the widgets' own textures.
 * What is seen is then settled in Draw, by flags that the setters leave behind, so a texture from
 * an earlier call can stay loaded without being shown. The division badge has two layers: its own
 * picture is the special base, and a child that show() makes holds the icon.
 */
#include "widgets/Emblem.h"

#include "api/Championship.h"
#include "engine/ui/Element.h"
#include "engine/ui/Kit.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

WIDGET(Palvo::Scenes::Shared::Emblem)
WIDGET(Palvo::Scenes::Shared::Logo)
WIDGET(Palvo::Scenes::Shared::ArenaDivisionIcon)
WIDGET(Palvo::Scenes::Shared::TicketSmallIcon)

namespace Palvo::Scenes::Shared {

void Emblem::SetInfo(int emblemID, bool nationalFlag, bool isFramed) {
    mIsFramed = isFramed;
    // The frame is noted before this, so it can change without loading the picture again. A new
    // emblem starts at -1 and no flag, for which there is nothing to do.
    if (emblemID == mPrevEmblemID && nationalFlag == mIsFlag) return;
    mPrevEmblemID = emblemID;
    mIsFlag = nationalFlag;
    if (emblemID < 0) return SetTexture(nullptr);
    LoadAsync(*this, nationalFlag ? AbName::Icon::NationalFlag(emblemID) : AbName::Icon::Emblem(emblemID));
}

void Emblem::Draw(engine::DrawList& list) const {
    constexpr float kBorder = 2, kRound = 8;
    if (!texture()) return;  // the picture is on its way
    if (mIsFramed) {
        Rect area = node().rect();
        Vec2 center = area.center();
        // An area of 60 by 40 gets a square frame with a side of 44, centred on it.
        float side = std::min(area.width, area.height) + 2 * kBorder;
        list.panel({center.x - side / 2, center.y - side / 2, side, side}, palette::kWhite, palette::kGold, kRound, kBorder);
    }
    RawImage::Draw(list);
}

void Emblem::SetEnableDraw(bool isEnabled) { SetTint({1, 1, 1, isEnabled ? 1 : .25f}); }

void Logo::SetInfo(int id, Type type) {
    namespace Icon = AbName::Icon;
    // In the order of Type.
    static constexpr String (*kNames[])(int) = {
        Icon::Cup,
        Icon::League,
        Icon::SpNational,
        Icon::SpClub,
        [](int) { return String("cup_emblem_l10300001.png"); },
        Icon::ArenaDivisionIcon,
        Icon::TrovexEmblem,
        Icon::DEvazad,
        [](int) { return String("cup_emblem_l10900001.png"); },
        [](int) { return String("cup_emblem_l10900002.png"); },
    };

    // The type is the index, so the table needs an entry for each value of the enum, at the same
    // place. SpLoser is 4 and gets a fixed picture, whatever the id.
    LoadAsync(*this, kNames[type](id));
}

static String iconOf(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division) {
    return AbName::Icon::TrovexDivisionIcon(division ? division->img_name : String());
}

void Logo::SetInfo(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division) { LoadAsync(*this, iconOf(division)); }

void ArenaDivisionIcon::LoadAsync(int divisionId, bool showBase) {
    // An empty name tells show() to hide the icon; a base that was asked for is still drawn.
    show(divisionId < 0 ? String() : AbName::Icon::ArenaDivisionIcon(divisionId), {}, showBase);
}

void ArenaDivisionIcon::LoadAsync(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division, bool showBase) {
    if (!division) return;  // the badge stays as it is
    if (!showBase || division->base_img_name.empty()) return show(iconOf(division), {}, showBase);
    constexpr bool kHasPlainBase = true;
    // The division's own base replaces the plain one, so that the two are never drawn together.
    show(iconOf(division), AbName::Icon::TrovexDivisionBase(division->base_img_name), !kHasPlainBase);
}

// Without names the icon is hidden and the special base is no longer drawn, though its texture
// isn't cleared.
void ArenaDivisionIcon::SetBaseActive(bool shown) { show({}, {}, shown); }

// The special base is the picture of the component itself, and the icon lies on it.
void ArenaDivisionIcon::show(const String& icon, const String& specialBase, bool plainBase) {
    // Made on first use and kept for later calls.
    if (!mIconImg) {
        mIconImg = engine::kit::stretched(node(), "mIconImg", 8).AddComponent<RawImage>();
        mIconImg->SetCatchesRays(false);
        SetFadesAlone(*mIconImg, false);  // alpha() lets it fade in together with its base
    }
    mHasPlainBase = plainBase;
    mHasSpecialBase = !specialBase.empty();
    mIconImg->SetActive(!icon.empty());
    // The leading colons are needed: inside this class the bare name finds its own LoadAsync
    // methods, which take a division.
    if (!icon.empty()) ::LoadAsync(*mIconImg, icon);
    if (mHasSpecialBase) ::LoadAsync(*this, specialBase);
}

// The base waits for the icon that belongs on it.
float ArenaDivisionIcon::alpha() const { return mIconImg && mIconImg->running() ? ArrivedShare(*mIconImg) : 1; }

void ArenaDivisionIcon::Draw(engine::DrawList& list) const {
    if (mHasSpecialBase) RawImage::Draw(list);
    if (!mHasPlainBase) return;
    Rect area = node().rect();
    list.fill(area, palette::kNavy, engine::kit::kRound);
    // The icon exists by now, since the plain base is only switched on in show(), after the icon
    // is made.
    if (mIconImg->running()) return;

    // Without an icon the base shows a faint shield.
    float size = std::min(area.width, area.height) / 2;
    Vec2 center = area.center();
    list.icon("shield", {center.x - size / 2, center.y - size / 2, size, size}, palette::kFaint);
}

void TicketSmallIcon::SetInfo(int ticketID) {
    String name = ticketID < 0 ? String() : AbName::Icon::TicketSmallIcon(ticketID);
    constexpr const char* kWithoutPicture = "icon_ticket_00000000.png";  // stands for all tickets that have none
    mIsShown = !name.empty() && name != kWithoutPicture;
    // A ticket without a picture leaves the old texture in place, and mIsShown keeps Draw from
    // showing it.
    if (mIsShown) LoadAsync(*this, name);
    SetActive(true);  // DisableImage() may have hidden it
}

void TicketSmallIcon::Draw(engine::DrawList& list) const {
    if (mIsShown) RawImage::Draw(list);
}

}  // namespace Palvo::Scenes::Shared
