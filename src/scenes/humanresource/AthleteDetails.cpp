/*
 * Fills and lays out the row of one player in a list. Each PopulateData() fills the card, passes
 * the words and the diagram to ShowWords(), and then sets the colour, the price and the marks that
 * differ between a scouted and a borrowed player. The setters for cover and taps work on the same
 * card.
 */
#include "scenes/humanresource/AthleteDetails.h"

#include "api/ColorDef.h"
#include "api/Player.h"
#include "api/Scout.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/ui/Kit.h"
#include "model/UniformSetting.h"
#include "model/ext/Players.h"
#include "model/open/Details.h"
#include "scenes/humanresource/Staff.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::ScoutSelection {

using namespace engine::kit;
using namespace HttpRequest;

// A template because the two overloads of PopulateData() hand in different types of player. It
// leaves the colour of the style's name to them.
template <class Player>
void AthleteDetails::ShowWords(const Ref<Player>& player) {
    mNameTxt->SetText(player->name);
    mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
    mStyleNameTxt->SetText(PlayStyleName(player));
    mStyleLineTxt->SetText(T("player_detail_skill_line", PlayStyleGroupName(player)));
    mPosDiagram->Set(player);
}

void AthleteDetails::PopulateData(const SSvScoutPlayer& candidate, DisplayMode mode, const UniformSettingGroup& kits) {
    auto& player = candidate.player_detail;
    mShield->PopulateData(player, mode, kits.GetDefaultOrGk(player->pd_id));
    // The callback runs long after this call, so it keeps its own copies of player and kits.
    // SetOnLongPress() replaces it, and so must be called after this method to have an effect.
    mShield->mOnLongPress = unbound([player, kits] { Open::Detail(player, kits); });
    ShowWords(player);
    int positionOfStyle = GetBase3_Posid(player->ps_id);
    mStyleNameTxt->SetColor(ColorDef::GetPosColor(positionOfStyle));
    mCostTxt->SetText(Staff::Price(candidate.cost));
    mShield->SetIsNew(candidate.is_new == 1);
    mHot->SetActive(candidate.recommend == 1);
    // Any status other than 0 closes the offer and lays the grey cover over the row.
    bool isClosed = candidate.status != 0;
    mGreyOut->SetActive(isClosed);
}

void AthleteDetails::PopulateData(
    const PlayerDetailShield::Full& player, DisplayMode mode, const Ref<ZIzavHumanRsrc::SSvZMRentalCostFromKLD>& cost) {
    mShield->PopulateData(player, mode);
    ShowWords(player);
    mStyleNameTxt->SetColor(kInk);
    // Without a cost a dash follows the coin tag, so that an unknown price isn't taken for a free
    // player.
    mCostTxt->SetText(Staff::CoinTag() + (cost ? Staff::CostText(cost->zizav_coin) : String("-")));
    mHot->SetActive(false);
    mGreyOut->SetActive(false);
}

void AthleteDetails::SetCoverLabel(bool isNeeded, bool isInSlot) {
    using enum PlayerDetailShield::Label;
    // Being borrowed already outweighs being needed: if both are true, the card says isJoined.
    mShield->SetCoverLabel(isInSlot ? isJoined : isNeeded ? isOrganized : None);
}

void AthleteDetails::SetOnLongPress(const Callback<>& press) { mShield->mOnLongPress = press; }

void AthleteDetails::SetOnClick(const Callback<>& click) {
    // The card has a click of its own, so it gets the same callback as the row around it.
    mShield->mOnClick = click;
    mPlayStyleIcon->SetCatchesRays(false);  // or a tap on the icon would explain the play style
    EventListener::Get(node()).mOnClick = click;
}

// ---- Looks

void AthleteDetails::Dress() {
    card(row(node(), {.left = 12, .right = 16, .y = 10}, 16));
    sized(mShield, 132, 178);

    Node& words = column(box(node()), {}, 6, kLeft);
    room(words, {.width = 300, .growX = 1});
    words.SetSiblingIndex(1);  // between his card and the diagram

    put(words, mNameTxt);
    say(mNameTxt, 30, kInk, kLeft);

    Node& style = put(row(box(words), {}, 8, kLeft), mPlayStyleIcon);
    sized(mPlayStyleIcon, 62, 62);
    Node& styleWords = column(box(style), {}, 0, kLeft);
    put(styleWords, mStyleNameTxt, mStyleLineTxt);
    room(styleWords, {.width = 200, .growX = 1});
    say(mStyleNameTxt, 25, kInk, kLeft);
    say(mStyleLineTxt, 20, kFaint, kLeft, kRegular);

    put(row(box(words), {}, 10, kLeft), mCostTxt, mHot);
    say(mCostTxt, 28);
    mCostTxt->SetPlate(kNavy);
    say(mHot, 22);
    mHot->SetPlate(kBad);

    sized(mPosDiagram, 136, 172);
    // The cover is a child of the row like the card and the words. Left to the layout it would
    // take a column of its own, whereas now Fill() can stretch it over all of them.
    mGreyOut->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    row(plate(*mGreyOut.node(), kDim));
    put(*mGreyOut.node(), mGreyOutTxt);
    mGreyOut.node()->Fill();
    shout(mGreyOutTxt, 44, kSoft);
}

}  // namespace Palvo::Scenes::ScoutSelection
