#pragma once

#include "engine/Map.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Template.h"
#include "model/UniformSetting.h"
#include "ui/EventListener.h"
#include "widgets/pitch/FieldIconLayout.h"
#include "widgets/pitch/FieldPlayerIcon.h"
#include "widgets/pitch/Reach.h"

class BadgeObj;
class Lawn;

namespace Palvo {
class OrganizationModel;
class TempDeck;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvTeamDeckData;
namespace Common {
struct SSvFormationBase;
}
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Organization {

class FieldMarks;

// A team on a football pitch, with six places of its bench beside it:
//
//   ELEMENT(Organization::Field, mField);
//
//   mView->mField->mIconClick = bind(this, [this](FieldPlayerIcon& icon) { … });
//   mView->mField->mIconDrag = bind(this, &Scene::Drag);          // without it, icons stay where they are
//   mView->mField->UpdatePosition(deck, mModel);
//
// A dragged icon follows the finger by itself, and moves to its place when it is let go: whoever lets players change places
// in the working deck does so in `End`, calls UpdatePosition, and both icons move.
class Field : public engine::Visual, public OwnLook {
public:
    using DisplayMode = FieldDisplayMode;
    using DragState = EventListener::DragState;
    using Icon = FieldPlayerIcon;
    using Card = Ref<HttpRequest::SSvPlayerDetail>;
    using Cards = Array<Card>;
    using Deck = Ref<HttpRequest::SSvTeamDeckData>;
    using Formation = Ref<HttpRequest::Common::SSvFormationBase>;
    using Places = Array<Ref<HttpRequest::SSvPosition>>;

    Callback<Icon&> mIconClick, mIconLongPress;   // without mIconLongPress, a long press opens the detail of the player
    Callback<Icon&, DragState, Icon*> mIconDrag;  // gets the player who is dragged, and the one whom the finger is over, if any
    Callback<> mFieldClick;                       // called when the lawn was tapped, and no icon
    Callback<> mBenchMoveBtnDel;                  // called when the bench has turned to its other page
    Callback<> mOpenBenchWindow;                  // to be set before the players: without it, there is no button for the window

    // ---- Who stands there

    struct Look {
        bool bench = true;
        bool isNoReactWhenEmpty = false;               // free places take no taps, and don't ask for a player
        bool showsBadges = false;                      // marks players who could be made better
        bool drops = false;                            // the icons fall into their places
        bool slides = false;                           // lets the icons move to their places
        std::optional<int> posArrayType = {};          // 0 is plan A, 1 is plan B; none is the plan of the deck
        std::optional<UniformSettingGroup> kits = {};  // none is the kit of the user's club
    };
    using Model = Ref<OrganizationModel>;
    void UpdatePosition(const Deck& deck, const Model& model, const Look& look);  // the deck as the user is arranging it
    void UpdatePosition(const Deck& deck, const Model& model) { UpdatePosition(deck, model, {}); }
    // A team that can't be rearranged: an opponent, or the user's own as it has played.
    void SetEnemy(const Cards& players, const Places& places, bool bench = true);
    void SetEnemy(const Cards& players, const Places& places, const Look& look);
    void SetEnemy(const Deck& deck, bool bench = true);                // as the server keeps it, in the plan in use
    void SetBest11(const Cards& players, const Formation& formation);  // players of several clubs, in the default kit
    // The starters alone, where the formation usually has them.
    void SetPositionWithFormationBase(const Cards& players, const Formation& formation, const Look& look);
    void SetBenchWindow(const Cards& bench, const Model& model, const Look& look);  // the bench alone, without a pitch

    // What a card tells of a player in this team: what he wears there, and how often he can still play.
    static Icon::ExtraInfo ExtraOf(const OrganizationModel& model, const Card& player);
    static int PlanOf(const Deck& deck);  // the plan in use, as an index of the deck's pos_list: 0 is A, 1 is B

    enum BenchMoveBtnType { Up, Down };               // Up shows the last six places of the bench, Down the first six
    void SetBenchDisplayType(BenchMoveBtnType type);  // is seen when the players are set next
    void SetBenchWindowTuto(bool isDue);  // marks the button of the bench window, while the user hasn't seen its lesson
    void EnableBtns(bool enable);         // the two buttons of the bench

    const std::vector<Handle<Icon>>& GetIcons() const { return mIconList; }
    Icon* GetIcon(int64_t uniq_id) const;
    // Returns the icon of this player, and turns the bench over for it if he sits on the other page.
    Icon* SelectPlayer(const Card& player);
    std::vector<Icon*> Starters() const;

    // ---- What it shows of them

    void KeepInSight();  // leaves a picture of the players as they are, until the next ones have fallen into their places
    DisplayMode displayMode() const { return mDisplayMode; }
    void SwitchDisplay();  // goes on to the next mode
    void SwitchDisplay(DisplayMode mode);
    void SetFieldPlayerIconEnableDraw(bool isEnable);             // while it is off, everybody is dim
    void InitEffect(bool effectOn) { mHasFlames = effectOn; }     // whether play styles that have burst are in flames here
    void SetTacticsId(int tacticsId) { mTacticsId = tacticsId; }  // decides which abilities count; UpdatePosition sets it itself
    bool IsMoving() const;                                        // whether icons are on their way
    const FieldIconLayout& layout() const { return mLayout; }
    // Whether he may stay where his icon is now, in this plan of the deck. `pos` gets the cell in any case.
    bool CanMove(const Icon& icon, Ref<HttpRequest::SSvPosition>& pos, int plan) const;
    void ShowMoveArea(const Icon* icon, bool isAllowed = true);  // outlines where he may be moved; nullptr removes the outline
    static void PlayDropIconAnim(Node& icon);

    // ---- FieldLevelUp.cpp: what players have learnt in a match

    // To be called once the players stand there, and then ExucuteLvUp every frame, until it is false. `isFilled`: all are at
    // their new level already.
    void ShowExp(const Array<Ref<HttpRequest::SSvMatchResultPlayerExp>>& all, bool isFilled = false);
    bool ExucuteLvUp();
    void HideExp();                                             // hides the gauges, until ShowExp makes them anew
    void ShowPlayable(int64_t uniq_id, int before, int after);  // the matches that he has left in the star challenge

    // ---- FieldAbilities.cpp: what their abilities do where they stand now

    // In the mode Tactics there are also lines between all players, which say how well they go together.
    void PlayCombinations();  // shows for a moment which players an ability joins, unless somebody is being dragged
    HttpRequest::AbilitySummary SetArea() const;  // sets nothing: returns the area abilities that reach somebody
    void PlayAreaAnimation();                     // lights their areas up, and the players in them
    void StopAreaAnimation();
    bool AreAreasLit() const;
    void PlayLanes(const Array<int>& laneTypes);  // lets lanes shine for a moment
    void SortIconCombination();                   // puts players whom an ability joins with others on top
    void StopAbilities();
    void StopCombinations();                // ends what PlayCombinations shows
    void SetCombinationAlpha(float alpha);  // how opaque the lines between the players are, while one is dragged
    // While places are changed: shows whom the abilities of `selected` reach. If he has no ability, or nobody is selected, those
    // of all players are shown. Returns the area abilities among them.
    HttpRequest::AbilitySummary ShowReach(const Icon* selected = nullptr);

    void Dress() override;
    void Arrange() override;
    bool Arranges() const override { return true; }
    bool Framed() const override { return true; }
    bool Catches(Vec2 point) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;
    void OnCreate() override;
    void OnPointerClick(PointerEvent& event) override;
    void OnPause(bool paused) override;

protected:
    ELEMENT(Lawn, mFieldImage);
    ELEMENT(FieldMarks, mMarks);
    ELEMENT(Node, mRoot);
    ELEMENT(Button, mChangeBenchBtn);
    ELEMENT(Button, mOpenBenchWindowBtn, text("sc_org_top_bench_window"));
    ELEMENT(BadgeObj, mBenchWindowBadge);

private:
    enum class Scope : uint8_t { Pitch, PitchAndBench, Bench };
    struct Filling;
    Ref<FieldPlayerState> stateOf(const Card& card);
    void setScope(Scope scope);
    void placeParts();  // lawn, bench and buttons
    void lengthen(float length);
    Vec2 size() const;
    Icon& iconAt(size_t number);
    void fill(const Cards& cards, const Places& places, Filling filling);
    void addIcon(Filling& filling, const Card& card, Vec2 place);
    void place(Icon& icon, Vec2 to, const Look& look);
    void finish(const Filling& filling);
    void turnBench();
    void drag(Icon& icon, DragState state, PointerEvent& event);
    void letGo(Icon& icon, Icon* over);
    Icon* iconUnder(Vec2 point, const Icon& except) const;
    Vec2 inField(Vec2 point) const;
    PlacedStarters placedStarters() const;
    std::vector<Rect> rectsOf(const Array<int>& areas) const;
    void drawPairs();  // the lines between players, in the mode Tactics

    std::vector<Handle<Icon>> mIconList;
    Cards mCards;                                 // everybody of the last layout, also on the other page of the bench
    Map<int64_t, Ref<FieldPlayerState>> mStates;  // by the uniq_id of the player
    FieldIconLayout mLayout;
    Deck mDeck;
    DisplayMode mDisplayMode = DisplayMode::Condition;
    Callback<> mLayAgain;  // repeats the last layout, with the other page of the bench
    Handle<Icon> mDragged;
    Vec2 mGrip;              // from the finger to the middle of the dragged icon
    float mLength = 0;       // the length of the pitch, in its own units
    int mBenchTopIndex = 0;  // the first place of the bench that is seen
    int mTacticsId = 0;
    int mExpSeChannel = -1;  // plays the sound of the gauges that fill
    Scope mScope = Scope::PitchAndBench;
    bool mHasFlames = true;
    bool mIsOpening = true;  // until the first players stand there
};

}  // namespace Palvo::Scenes::Organization
