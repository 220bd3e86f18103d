/*
 * Builds and fills a large menu button. Dress() lays out the picture, the words and the badge over
 * the button's face, and Set() then fills them from a Menu. One string, the reason for a lock,
 * decides both what the info line says and whether the button opens or stays locked.
 */
#include "widgets/HubEntry.h"

#include "engine/ui/Kit.h"
#include "model/Context.h"

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

// Replaces the places that Dress() gave to the words and the icon, so it has to run after it. The
// words no longer need a wide right margin, since the icon now sits in the upper corner.
void HubEntry::PlaceIconAbove() {
    column(*mWords.node(), {.top = 14, .bottom = 22, .x = 28}, 2, TextAlign::LowerLeft);
    dock(*mIcon.node(), {1, 1}, {-14, -14}, {110, 110});
}

void HubEntry::Set(const Menu& menu) {
    auto* face = mBtn->node().GetComponent<Image>();
    face->SetColor(kWhite);
    face->SetShape({.radius = 20, .shadow = 8, .fill = menu.color, .foot = {.5f, .52f, .62f}});
    mIcon->SetShape({.fill = kNothing, .icon = menu.icon, .iconShare = .72f, .iconColor = faded(kWhite, .85f)});
    mIcon->SetCatchesRays(false);

    String whyLocked = Context::GetLockMes(menu.lock);  // "" while the feature is open
    mTitleTxt->SetText(T(menu.title));
    mInfoTxt->SetActive(menu.info);
    // An entry without info text shows no reason here, but Lock() below still gets it.
    if (menu.info) mInfoTxt->SetText(whyLocked.empty() ? T(menu.info) : whyLocked);

    mBadge->SetKey(menu.badge);
    if (whyLocked.empty()) mBtn->Open(menu.click);
    else mBtn->Lock(whyLocked);
}

// ---- Looks

void HubEntry::Dress() {
    Node& face = *mBtn.node();
    face.Fill();
    mBtn->label()->SetActive(false);

    Node& inside = stretched(face, "Inside");
    inside.AddComponent<LayoutElement>()->SetIgnoreLayout(true);  // covers the button, instead of standing in its row
    put(inside, mIcon, mWords);

    dock(*mIcon.node(), {1, .5f}, {-14, 0}, {150, 150});
    mWords.node()->Fill();
    column(*mWords.node(), {.left = 28, .right = 150, .top = 14, .bottom = 22}, 2, TextAlign::LowerLeft);
    put(*mWords.node(), mTitleTxt, mInfoTxt);
    say(mTitleTxt, 40, kWhite, kLeft);
    mInfoTxt->SetStyle(text(22, kWhite, kLeft));
    dock(*mBadge.node(), {1, 1}, {6, 6}, {40, 40});
}

}  // namespace Palvo::Scenes::Shared
