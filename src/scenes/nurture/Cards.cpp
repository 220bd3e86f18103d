#include "scenes/nurture/Cards.h"

#include "api/GameDef.h"
#include "api/MasterMisc.h"
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Moves.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::StarChallenge {

using namespace HttpRequest;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

// ---- One card

static bool isTrainingMatch(int type) {
    return type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL || type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD;
}

constexpr int kNoEmblem = 0;  // for a card without an opponent

void CardDetail::showOpponent(int emblem, int tactics) {
    mEmblem->SetActive(emblem > 0);
    mTactics->SetActive(emblem > 0);
    if (emblem < 1) return;
    mEmblem->SetInfo(emblem);
    mEmblem->SetCatchesRays(false);
    mTactics->UpdateIcon(tactics);
    mTactics->SetCatchesRays(false);
}

void CardDetail::DetailSet(const Cell& cell, const String& cost) {
    SetFadesAlone(*mCardImage, false);  // the whole card fades in with it: alpha() sees to that
    mCardImage->Load(AbName::Icon::StarCardImage(cell.img));
    mEventText->SetText(cell.name);
    mAPText->SetText(cost);
    bool hasOpponent = cell.npc_team_info && isTrainingMatch(cell.cell_type);
    showOpponent(hasOpponent ? cell.npc_team_info->npc_emblem_id : kNoEmblem, cell.tactics_id);
    SetHideCover(false);
    SetBalloon(nullptr);
}

void CardDetail::SetCardImage(const Ref<HttpRequest::Common::SSvNurtureCellInfoBase>& kind) {
    constexpr int kAnyEmblem = 20700009;
    Cell cell;
    cell.name = "";
    cell.img = "event_card_00.png";  // the back of a card
    if (kind) copySameFields(*kind, cell);
    DetailSet(cell, "");
    if (isTrainingMatch(cell.cell_type)) showOpponent(kAnyEmblem, TacticIcon::CenterAttack);  // as an example
}

void CardDetail::SetButton(const Callback<>& click) { mCardImage->mOnClick = click; }

void CardDetail::SetBalloon(const Ref<SSvPrize>& prize) {
    mBalloonItem->SetActive(bool(prize));
    if (prize) mBalloonItem->UpdateContents(prize);
}

float CardDetail::alpha() const { return ArrivedShare(*mCardImage); }

// ---- The board

namespace {

constexpr int kFaceUp = 3;        // rows whose cards can be seen
constexpr float kHeight = 815;    // the least that the board takes
constexpr float kCardStep = 190;  // from one card to the next in today's row
constexpr float kLift = 14;       // by which the chosen card lies higher

constexpr int cardsIn(int row) { return 2 * row + 3; }  // row 0 is today's

// One for each row of cards, from today's on.
constexpr struct {
    float y;  // of the middle of its cards, above the lower edge
    float scale;
    float spread;  // where the board is higher than kHeight, the row moves up by this share of the difference
} kRows[] = {{165, 1.27f, 0}, {422, .77f, .15f}, {590, .55f, .3f}, {697, .32f, .42f}, {750, .2f, .48f}, {781, .13f, .52f},
    {801, .09f, .55f}};

struct Spot {
    Vec2 at;  // from the middle of the lower edge
    float scale, spread;
};

Spot spotOf(int row, int index, int count) {
    auto& line = kRows[row];
    float fromMiddle = float(index) - float(count - 1) / 2;  // in cards
    return {{fromMiddle * kCardStep * line.scale, line.y}, line.scale, line.spread};
}

Spot between(const Spot& from, const Spot& to, float share) {
    return {
        from.at + (to.at - from.at) * share, std::lerp(from.scale, to.scale, share), std::lerp(from.spread, to.spread, share)};
}

// The anchor moves up with the height of the board. On a board of kHeight, the card lies exactly at `spot.at`.
void lay(Node& card, const Spot& spot) {
    card.SetAnchorMin({.5f, spot.spread});
    card.SetAnchorMax({.5f, spot.spread});
    card.SetAnchoredPosition(spot.at - Vec2{0, spot.spread * kHeight});
    card.SetLocalScale({spot.scale, spot.scale, 1});
}

}  // namespace

// A lawn from the footer into the distance, as wide as the screen.
void CardMain::Draw(engine::DrawList& list) const {
    // The edges of the stripes, as shares of the board's height. The first stripe lies below the board, behind the buttons.
    constexpr float kStripes[] = {-.25f, 0, .22f, .43f, .57f, .68f, .77f, .85f, .91f, .96f, 1};
    Rect area = node().rect();
    float half = Canvas::screen().x / 2;
    auto corner = [&](float depth, float side) { return Vec2{area.center().x + side * half, area.y + area.height * depth}; };
    for (size_t i = 0; i + 1 < std::size(kStripes); ++i) {
        float near = kStripes[i];
        float far = kStripes[i + 1];
        Color grass = i % 2 ? kGrass : kGrassEdge;

        // The lawn is full in front and fades away towards the upper edge.
        Color front = faded(grass, 1 - near * near);
        Color back = faded(grass, 1 - far * far);
        list.quad(nullptr, {corner(near, -1), corner(far, -1), corner(far, 1), corner(near, 1)}, {}, {front, back, back, front});
    }
}

void CardMain::Init(const EventNurture::EventNurtureMapViewResponse& board) {
    int rows = board.map_cell_tbl.empty() ? 0 : std::min(board.map_cell_length, int(std::size(kRows)));
    for (int row = 0; row < rows; ++row) {
        auto faceUp = row < kFaceUp ? board.map_cell_tbl.get(row) : nullptr;  // none where the cards lie face down
        int count = faceUp ? faceUp->cell_list.size() : cardsIn(row);
        mCardList.add(Array<Handle<CardDetail>>(0));
        for (int i = 0; i < count; ++i) {
            CardDetail& card = *mCardDetailBase.Clone();
            card.node().SetName(Format::text("Card{0}_{1}", row, i));
            card.node().SetSiblingIndex(0);  // nearer cards lie over it
            lay(pin(card.node(), {.5f, 0}, CardDetail::kSize), spotOf(row, i, count));

            auto cell = faceUp ? faceUp->cell_list[i] : nullptr;
            if (cell) card.DetailSet(*cell, LocalizedNumberFormat4Cost(cell->need_ap));
            else card.SetCardImage(nullptr);
            card.SetBalloon(cell ? cell->prize_list.get(0) : nullptr);
            card.SetHideCover(!faceUp);

            mCardList.last().add(&card);
        }
    }

    if (rows > 0) mFront = board.map_cell_tbl[0]->cell_list;
    for (int i = 0; i < mFront.size(); ++i) {
        mCardList[0][i]->SetButton(bind(this, [this, i] { CardClick(i); }));
        mCardList[0][i]->SetHideCover(isClosed(i));
    }
}

void CardMain::CardClick(int index) {
    if (mTapBlock || index >= mFront.size()) return;

    bool isSecondTap = index == mSelected;
    mSelected = index;
    Sound::PalvoSound::PlaySe(isSecondTap ? se_sys::SE_SYSTEM_OK : se_sys::SE_SYSTEM_TAP);
    if (isSecondTap) mBtnCardEvent(mFront[index]);
    else SetChoosingObj();
}

void CardMain::SetChoosingObj() {
    for (int row = 0; row < std::min(mCardList.size(), kFaceUp); ++row)
        for (int i = 0; i < mCardList[row].size(); ++i)
            mCardList[row][i]->SetHideCover(!isReachable(row, i) || (row == 0 && isClosed(i)));
    for (int i = 0; i < mFront.size(); ++i) {
        Spot spot = spotOf(0, i, mFront.size());
        if (i == mSelected) spot.at.y += kLift;
        lay(mCardList[0][i]->node(), spot);
        mCardList[0][i]->SetChoosing(i == mSelected);
    }
}

void CardMain::HideBalloons() {
    for (auto& row : mCardList)
        for (auto& card : row) card->SetBalloon(nullptr);
}

Routine CardMain::MoveCardAnime() {
    constexpr float kSeconds = .7f;
    constexpr float kBeforeFading = .4f;           // seconds
    constexpr Spot kTaken = {{0, -160}, 1.6f, 0};  // below the board and larger, as if somebody took the card

    // The chosen card fades on its way. All that it doesn't lead to goes at once.
    for (int row = 0; row < mCardList.size(); ++row) {
        for (int i = 0; i < mCardList[row].size(); ++i) {
            bool isChosen = row == 0 && i == mSelected;
            if (isChosen || !isReachable(row, i))
                DaskExtensions::AlphaOut(mCardList[row][i]->node(), isChosen ? kBeforeFading : 0);
        }
    }

    for (float progress = 0; progress < 1;) {
        progress = std::min(1.f, progress + Clock::deltaTime() / kSeconds);
        float shareOfWay = progress * progress * (3 - 2 * progress);  // begins and ends slowly
        for (int row = 0; row < mCardList.size(); ++row) {
            for (int i = mSelected; i < mCardList[row].size() && isReachable(row, i); ++i) {
                Spot from = spotOf(row, i, mCardList[row].size());
                Spot to = row ? spotOf(row - 1, i - mSelected, cardsIn(row - 1)) : kTaken;
                lay(mCardList[row][i]->node(), between(from, to, shareOfWay));
            }
        }
        co_await nextFrame();
    }
}

// ---- Looks

void CardDetail::Dress() {
    room(node(), {.width = kSize.x, .height = kSize.y, .growX = 0, .growY = 0});
    pin(*mCardImage.node(), {.5f, .5f}, kSize);
    say(mEventText, 24);
    outline(mEventText);
    pin(*mEventText.node(), {.5f, .13f}, {160, 40});
    say(mAPText, 24, kGold, kRight);
    outline(mAPText);
    pin(*mAPText.node(), {.72f, .9f}, {70, 32});
    pin(*mEmblem.node(), {.23f, .35f}, {56, 56});
    pin(*mTactics.node(), {.78f, .35f}, {48, 48});
    plate(pin(*mCover.node(), {.5f, .5f}, kSize), kDim);
    pin(*mBalloonItem.node(), {.2f, .92f}, {76, 76});
}

void CardPicture::Dress() {
    constexpr float kScale = .6f;
    Vec2 size = CardDetail::kSize * kScale;
    room(node(), {.width = size.x, .height = size.y, .minWidth = size.x, .minHeight = size.y, .growX = 0, .growY = 0});
    pin(*mCard.node(), {.5f, .5f}, CardDetail::kSize).SetLocalScale({kScale, kScale, 1});
}

void CardMain::Dress() {
    room(node(), {.width = 1, .height = kHeight, .minWidth = 1, .minHeight = kHeight, .growX = 1, .growY = 1});
}

}  // namespace Palvo::Scenes::StarChallenge
