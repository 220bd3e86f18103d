#include "scenes/gacha/ResultWidgets.h"

#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/Records.h"
#include "model/open/Dialog.h"
#include "scenes/gacha/Draws.h"
#include "ui/Tween.h"

namespace Palvo::Scenes::GachaResult {

using namespace HttpRequest;
using namespace engine::kit;

void TextWz2Btns::Show(const String& description, const Way& top, const Way& bottom) {
    auto set = [](Button& button, const Way& way) {
        button.SetActive(!way.mLabel.empty() && way.mOnClick);
        button.SetText(way.mLabel);
        button.onClick = way.mOnClick;
        button.SetInteractable(way.mIsOpen);
    };
    mDescriptionTxt->SetActive(!description.empty());
    mDescriptionTxt->SetText(description);
    set(*mTopBtn, top);
    set(*mBtmBtn, bottom);
}

bool DupBonus::Set(const HeldItems& prizes) {
    using enum Dialog::Resource;
    String words = "";
    for (auto medal : {MedalGold, MedalSilver, MedalBronze}) {
        int count = 0;
        for (auto& prize : prizes)
            if (Dialog::GetResource(*prize) == medal) count = prize->num;
        if (count) words = words + Format::text("{0}{1}  ", Dialog::IconTag(medal), count);
    }
    SetText(words.trim());
    SetActive(!words.empty());
    return !words.empty();
}

void ManagerEffect::PopulateData(const Ref<SSvAssistantDetail>& assistant) {
    SetActive(true);
    if (assistant) SetText(Format::text("{0} +{1}", T("manager_detail_coach_effect"), assistant->buff_val));
}

// ---- Cards

void ResultCard::PopulateData(const HumanRsrc::SSvGachaPrizeResult& entry, const UniformSettingGroup& kits) {
    auto player = Gacha::PlayerOf(entry);
    mRarity = player->rarity;
    mDetailShield->SetActive(true);
    mDetailShield->PopulateData(player);
    mDetailShield->SetIsNew(entry.is_new == 1);
    mDetailShield->mOnLongPress = unbound([player, kits] { Gacha::OpenPlayer(player, kits); });

    // A player whom the club has already comes as `ring_player`, and becomes medals.
    bool isDuplicate = !entry.player && !entry.player_inbox;
    if (!isDuplicate) return;
    bool hasMedals = mDupBonus->Set(entry.ring_player->prize_list);
    mDetailShield->SetDimmed(hasMedals);
}

void ResultCard::PopulateData(const ManagerResult& entry) {
    auto row = GetHeadCoachBase(entry->headcoach);
    mRarity = row ? row->rarity : 0;
    mManagerShield->SetActive(true);
    mManagerShield->PopulateData(entry);

    if (ExtIsSold(entry)) {
        bool hasMedals = mDupBonus->Set(entry->prize_list);
        mManagerShield->SetDimmed(hasMedals);
        mManagerShield->SetStarsGrey(true);
    } else if (entry->is_new == 1) {
        mManagerShield->SetIsNew(true);
    } else {
        // The club has this manager already, but he may have got better as an assistant.
        if (ExtIsEnhanced(entry)) mManagerEffect->PopulateData(entry->headcoach->assistant);
        mManagerShield->SetTouchable(false);  // by design, his card opens no page
    }
}

void ResultCard::SetSpFrame(const String& text) {
    mSpFrameTxt->SetText(text);
    mSpFrameTxt->SetActive(!text.empty());
}

// The best cards glow.
void ResultCard::Draw(engine::DrawList& list) const {
    constexpr int kLeast = 5;  // stars
    if (mRarity >= kLeast) list.shadow(node().rect(), faded(kGold, .75f + .25f * float(std::sin(Clock::time() * 3))), kRound, 26);
}

Vec2 GetShieldPos(int index) {
    constexpr int kFirstOfLine[] = {0, 3, 7};
    int line = index < kFirstOfLine[1] ? 0 : index < kFirstOfLine[2] ? 1 : 2;
    float firstX = line == 1 ? .125f : .25f;  // four cards fill a line, three stand in its middle
    float y = (5 - 2 * float(line)) / 6;      // in the middle of the upper, the second or the lower third
    return {firstX + .25f * float(index - kFirstOfLine[line]), y};
}

// ---- Looks

void TextWz2Btns::Dress() {
    room(column(node(), {}, kGap), {.width = 660, .growX = 1});
    mDescriptionTxt->SetStyle(text(22, kSoft, kCenter));
    Node& buttons = row(box(node()), {}, kGap);
    room(buttons, {.width = 660, .height = kControl, .growX = 1});
    put(buttons, mBtmBtn, mTopBtn);
    for (auto* button : {&mBtmBtn, &mTopBtn}) room(*button->node(), {.width = 200, .height = kControl, .growX = 1});
}

void ResultCard::Dress() {
    room(node(), {.width = 240, .height = 320, .minHeight = 320, .growX = 0, .growY = 0});
    for (Node* card : {mDetailShield.node(), mManagerShield.node()}) card->Fill();

    // Lays a band as wide as the card at a share of its height, and some pixels above that. Only medals lie across the face,
    // which is dimmed then.
    auto spread = [](const engine::ElementBase& band, float share, float above) {
        constexpr float kHeight = 30;
        Node& bar = pin(*band.node(), {.5f, share}, {1, kHeight});
        bar.SetAnchorMin({0, share});  // from the left edge of the card
        bar.SetAnchorMax({1, share});  // to the right one
        bar.SetAnchoredPosition({0, above});
    };

    spread(mDupBonus, .5f, 0);
    spread(mManagerEffect, 1, 8);
    spread(mSpFrameTxt, 0, -8);

    say(mDupBonus, 26);
    say(mManagerEffect, 22);
    say(mSpFrameTxt, 22);
    TextStyle inOneLine = mManagerEffect->style();
    inOneLine.fitWidth = true;
    mManagerEffect->SetStyle(inOneLine);
    mManagerEffect->SetPlate(kBoost);
    mSpFrameTxt->SetPlate(kBonus);

    // PopulateData() and SetSpFrame() show what a card needs.
    for (auto& part : node().children()) part->SetActive(false);
}

}  // namespace Palvo::Scenes::GachaResult
