/*
 * Draws by lot what a player's binder is like, and fills and lays out its cover and pages. The
 * chances depend on his stars: ChooseBinder() gives the index that Binder::SetVariant() turns into
 * colours and an icon, and ChooseNoteCount() gives a number that suits ChooseNotes(). The notes
 * chosen go to NotesPage::SetPostit(), while PlayerPage::SetPlayer() shows the facts about the
 * player himself. Both pages build on BinderPage, whose Dress() they call before they change some
 * of what it has placed.
 */
#include "scenes/gacha/Binder.h"

#include "api/Club.h"
#include "api/ColorDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"

#include <random>

namespace Palvo::Scenes::PremiumScout {

using namespace HttpRequest;
using namespace engine::kit;

namespace {

constexpr int kBest = 5;       // stars; in the tables below, a player with six counts as one with five
constexpr int kRareAbove = 6;  // a skill or an ability of a higher grade is rare
// How likely each binder is, and how likely three notes, two, one and none are. The rows are for players with five stars, four
// stars, and so on.
constexpr float BINDER_WEIGHT[kBest][kBinders] = {
    {.5f, .25f, .25f, 0}, {0, .65f, .35f, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}, {0, 0, 0, 1}};
// The columns count downwards, from three notes to none. Each row has to add up to 1, as the
// random number is drawn from the whole range.
constexpr float POSTIT_WEIGHT[kBest][kMostNotes + 1] = {
    {.5f, .3f, .1f, .1f}, {.25f, .3f, .35f, .1f}, {0, .05f, .1f, .85f}, {0, 0, 0, 1}, {0, 0, 0, 1}};

// The index is the number of the binder, in the same order as the columns of BINDER_WEIGHT. A new
// binder needs an entry in both.
constexpr struct {
    Color leather, trim;
    const char* icon;
} kCovers[kBinders] = {
    {Color::hex(0x6A2BC4), kGold, "diamond"},
    {Color::hex(0xD9A21B), kCream, "star"},
    {Color::hex(0x27508F), kLine, "futbol-o"},
    {Color::hex(0x77624E), Color::hex(0xC9B79C), "futbol-o"},
};
// Ordered from one star to five, the other way round than the rows of the weights.
constexpr struct {
    const char* key;
    Color color;
} kStamps[kBest] = {
    {"sort_win_rarity_Common", kFaint},
    {"sort_win_rarity_Uncommon", kGood},
    {"sort_win_rarity_Bronze", kRarities[0]},
    {"sort_win_rarity_Silver", kRarities[1]},
    {"sort_win_rarity_Gold", kRarities[2]},
};

// Gives a number from 0 to count - 1, so count must be at least 1. The generator is seeded once
// and then shared by all calls.
int randomBelow(int count) {
    static std::minstd_rand dice{std::random_device()()};
    return std::uniform_int_distribution(0, count - 1)(dice);
}

// Five stars give row 0 and one star gives row 4. Six also give row 0, and anything below one
// gives row 4, so the result is a valid row for any number.
int rowOf(int rarity) { return kBest - std::clamp(rarity, 1, kBest); }

template <int N>
int GetRandNumFromWeight(const float (&weights)[N]) {
    // A roll of 0 becomes .005 and one of 99 becomes .995, so neither 0 nor 1 ever comes up.
    float random = (float(randomBelow(100)) + .5f) / 100;  // never on the border between two weights, which are whole hundredths
    return Context2::Choose(weights, N, random);
}

// A list for each kind of note.
Array<Array<Note>> possibleNotes(const SSvPlayerDetail& player) {
    // Any of the lists may stay empty. ChooseNotes() drops those, together with notes that have no
    // text.
    Array<Note> skills(0), abilities(0), style(0), nickname(0);
    // A slot whose skill isn't found is passed over, and so it is with the abilities below.
    for (auto& slot : player.ps_skls)
        if (auto skill = GetSkill(slot->cur_skill_id())) skills.add({skill->name, skill->grade > kRareAbove});
    for (auto& slot : player.abis)
        if (auto ability = GetAbilityBase(slot)) abilities.add({ability->name, ability->rank > kRareAbove});
    bool wasLimitBreak = player.lb_cnt > 0;  // which gives his style another name
    if (auto row = ExtGetPlayStyle(player.ps_id)) style.add({PlayStyleName(row, wasLimitBreak)});
    bool isNicknameRare = player.rarity == kBest;  // meant so: with six stars it isn't
    if (player.has_nick == 1) nickname.add({player.nick, isNicknameRare});
    return {skills, abilities, style, nickname};
}

}  // namespace

// A player with one or two stars gets the last binder for certain. With five stars the first one
// has a chance of one half, and the last has none.
int ChooseBinder(int rarity) { return GetRandNumFromWeight(BINDER_WEIGHT[rowOf(rarity)]); }
// Turns the column into a number of notes: column 0 means three and column 3 means none. So five
// stars give three notes half of the time, and one or two stars give none.
int ChooseNoteCount(int rarity) { return kMostNotes - GetRandNumFromWeight(POSTIT_WEIGHT[rowOf(rarity)]); }

// Picks up to `count` different notes. First the kind is drawn and then a note of that kind, so a
// long list doesn't push out a short one: if all four kinds are there, the nickname has a chance
// of 1 in 4 at the first draw, and each of ten skills has 1 in 40.
Array<Note> ChooseNotes(const SSvPlayerDetail& player, int count) {
    Array<Note> chosen(0);
    // Compares the text alone, so a skill and an ability of the same name can't both appear.
    auto isFresh = [&](const Note& note) {
        return !note.text.empty() && !chosen.find([&](auto& one) { return one.text == note.text; });
    };
    auto kinds = possibleNotes(player);
    while (chosen.size() < count) {
        // Done again in each round, because the note chosen last is no longer fresh and its kind
        // may have run out.
        kinds = kinds.map([&](auto& kind) { return kind.where(isFresh); });
        kinds = kinds.where([](auto& kind) { return !kind.empty(); });
        // Fewer notes than asked for are returned when nothing fresh is left. This also makes sure
        // that randomBelow() below gets at least 1.
        if (kinds.empty()) break;

        auto& kind = kinds[randomBelow(kinds.size())];
        chosen.add(kind[randomBelow(kind.size())]);
    }
    return chosen;
}

// ---- Pages

void BinderPage::SetPageHead(const String& spFrameText) {
    // Without a club the colours and emblems are left as they are, but the frame text is still
    // set.
    if (auto& club = Context::GetClubInfo()) {
        mFirstColorImg->SetColor(ColorDef::GetUniformColor(club->team_color1_id));
        mSecondColorImg->SetColor(ColorDef::GetUniformColor(club->team_color2_id));
        for (auto* emblem : {&mSmallEmblem, &mEmblem}) (*emblem)->SetInfo(club->emblem_id);
    }
    mSpFrameTxt->SetText(spFrameText);
    // Its coloured plate would be seen even without words, so the whole element is hidden.
    mSpFrameTxt->SetActive(!spFrameText.empty());
}

void NotesPage::SetPostit(const Array<Note>& notes) {
    FillSlots(mPostits, notes, [](Postit& postit, Note& note) {
        if (note.isRare) postit.ShowRare(note.text);
        else postit.ShowNormal(note.text);
    });
}

void PlayerPage::SetPlayer(const Player& player) {
    // Six stars share the last stamp with five, and anything below one gets the first. The clamp
    // keeps the index within the table.
    auto& stamp = kStamps[std::clamp(player->rarity, 1, kBest) - 1];
    mFlag->SetFlag(player->country);
    mCountryTxt->SetText(GetCountryNameShort(player->country));
    mIconPos->SetPosDetail(player->pd_id);
    constexpr int kNoFormation = 0;
    constexpr bool kHidesPresentPosition = true;
    mPosDiagram->Set(player, kNoFormation, kHidesPresentPosition);
    mNameTxt->SetText(player->name);
    mCommentTxt->SetText(player->pl_comment);
    mLabel->SetText(T(stamp.key));
    mLabel->SetPlate(stamp.color);
}

// ---- The whole

void Binder::SetVariant(int binder) {
    // The number isn't checked, so it has to be one that ChooseBinder() can return.
    auto& [leather, trim, icon] = kCovers[binder];
    for (auto* image : {&mBoardImg, &mCoverImg, &mCoverSignImg})
        (*image)->SetColor(kWhite);  // any other colour would tint the shapes
    Shape shape = {.radius = 20, .border = 8, .fill = leather, .borderColor = trim, .foot = {.55f, .55f, .6f}};
    mCoverImg->SetShape(shape);
    // Added after the cover has got its shape, so only the board beneath casts a shadow.
    shape.shadow = 30;
    mBoardImg->SetShape(shape);
    mCoverSignImg->SetShape({.radius = 50,
        .border = 3,
        .fill = leather * Color{.6f, .6f, .6f},
        .borderColor = trim,
        .icon = icon,
        .iconColor = trim});
}

// ---- Looks

constexpr Color kPaper = Color::hex(0xFBF8F0);

// Measures from the upper left corner with y going down, whereas dock() takes y going up. That is
// why the sign changes.
static Node& corner(const engine::ElementBase& element, Vec2 at, Vec2 size) {
    return dock(*element.node(), {0, 1}, {at.x, -at.y}, size);
}

static void tilt(const engine::ElementBase& element, float degrees) { element.node()->SetLocalEulerAngles({0, 0, degrees}); }

void BinderPage::Dress() {
    plate(node(), kPaper, 8);
    for (auto* band : {&mFirstColorImg, &mSecondColorImg}) (*band)->SetShape({});
    corner(mFirstColorImg, {0, 8}, {600, 96});
    // Begins where the first band ends: 8 + 96 = 104.
    corner(mSecondColorImg, {0, 104}, {600, 16});
    corner(mSmallEmblem, {20, 16}, {80, 80});
    corner(mHeadTxt, {116, 26}, {464, 60});
    say(mHeadTxt, 40, kWhite, kLeft);
    outline(mHeadTxt);
    for (auto* emblem : {&mSmallEmblem, &mEmblem}) (*emblem)->SetShape({.fill = kNothing});
    pin(*mEmblem.node(), {.5f, .45f}, {440, 440});
    dock(*mSpFrameTxt.node(), {.5f, 0}, {0, 10}, {340, 44});
    say(mSpFrameTxt, 26);
    mSpFrameTxt->SetPlate(kBonus);
}

void NotesPage::Dress() {
    constexpr struct {
        // Shares of the page, with y counted from below: the first note is the uppermost. They
        // lean in turn to one side and the other.
        Vec2 at;
        float degrees;
    } kPlaces[kMostNotes] = {{{.36f, .73f}, 5}, {{.64f, .5f}, -4}, {{.38f, .27f}, 3}};
    // Has to come first, since the lines after it replace the paper, the emblem and the place of
    // the heading.
    BinderPage::Dress();
    plate(node(), kTrough, 8);
    hide(mSmallEmblem);
    // Takes over the room of the hidden emblem. The right edge stays where it was: 20 + 560 = 116
    // + 464 = 580.
    corner(mHeadTxt, {20, 26}, {560, 60});
    say(mHeadTxt, 40);
    for (int i = 0; i < kMostNotes; ++i) {
        pin(*mPostits[i].node(), kPlaces[i].at, {380, 130});
        say(mPostits[i], 34, kInk);
        tilt(mPostits[i], kPlaces[i].degrees);
    }
}

void PlayerPage::Dress() {
    constexpr float kBorder = 10;
    BinderPage::Dress();
    // Moves the large emblem into a layer of its own. At index 0 this lies behind everything else
    // on the page, and its GroupAlpha makes the emblem faint without touching the rest.
    Node& watermark = put(stretched(node(), "Watermark"), mEmblem);
    watermark.SetSiblingIndex(0);
    watermark.AddComponent<GroupAlpha>()->SetAlpha(.1f);
    // The frame is 10 larger than the face on each side. Backdrop and face are both drawn in by
    // the same 10, so the border stays visible around them.
    card(pin(*mPhotoGo.node(), {.335f, .595f}, kFaceSize + Vec2{2 * kBorder, 2 * kBorder}));
    paint(stretched(*mPhotoGo.node(), "Backdrop", kBorder), kAccent, {.radius = 6, .foot = {.25f, .25f, .35f}});
    // Added after the backdrop, so that the face lies in front of it.
    put(*mPhotoGo.node(), mPlayerFaceImg);
    mPlayerFaceImg.node()->Fill(kBorder);
    mPlayerFaceImg->SetShape({.fill = kNothing});
    tilt(mPhotoGo, 2);

    put(column(pin(*mCountryGo.node(), {.815f, .755f}, {190, 150}), {}, 4), mFlag, mCountryTxt);
    sized(mFlag, 150, 100);
    say(mCountryTxt, 28, kInk);
    put(column(pin(*mPositionGo.node(), {.815f, .505f}, {170, 270})), mIconPos, mPosDiagram);
    sized(mIconPos, 110, 46);
    sized(mPosDiagram, 160, 210);

    pin(*mNameTxt.node(), {.5f, .295f}, {530, 76});
    say(mNameTxt, 52, kInk);
    mNameTxt->effects().italic = {.targetAngle = 80};
    pin(*mCommentTxt.node(), {.5f, .225f}, {550, 40});
    say(mCommentTxt, 24, kFaint, kCenter, kRegular);
    dock(*mStar.node(), {0, 0}, {30, 80}, {310, 62});
    pin(*mLabel.node(), {.79f, .13f}, {210, 80});
    // The stamp is tilted the other way from nothing else on its own; text and plate turn together
    // as one element.
    shout(mLabel, 42, kCream);
    tilt(mLabel, 10);
}

void Binder::Dress() {
    constexpr float kEdge = 20;
    mFirstPage.node()->SetPivot({.5f, 1});  // is turned over around its upper edge
    mCoverImg.node()->SetPivot({0, .5f});   // opens around its left edge
    for (Node* whole : {mBoardImg.node(), mCoverImg.node()}) whole->Fill();
    // The pages are inset by the same edge, so the board shows as a rim around them.
    for (Node* page : {mSecondPage.node(), mFirstPage.node()}) page->Fill(kEdge);
    // What lies on the cover becomes its child, and so do the spine and the seam below. They all
    // turn with it when it opens.
    put(*mCoverImg.node(), mCoverSignImg, mCoverTxt);
    pin(*mCoverSignImg.node(), {.5f, .57f}, {100, 100}).SetLocalScale({3, 3, 1});  // an image limits the size of its icon
    pin(*mCoverTxt.node(), {.5f, .28f}, {520, 80});
    shout(mCoverTxt, 60, kCream);
    plate(dock(box(*mCoverImg.node(), "Spine"), {0, .5f}, {}, {46, kSize.y}), faded(kNight, .35f));
    // The seam is moved a little to the right to make room for the spine. On a cover 640 wide,
    // .036 would be 23, which is half of the spine's 46, so the seam would sit in the middle of
    // what the spine leaves free.
    paint(pin(box(*mCoverImg.node(), "Seam"), {.536f, .5f}, kSize - Vec2{110, 64}), kNothing,
        {.radius = 14, .border = 3, .borderColor = faded(kCream, .4f)});
}

}  // namespace Palvo::Scenes::PremiumScout
