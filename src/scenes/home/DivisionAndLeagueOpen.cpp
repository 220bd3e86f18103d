// What the season has opened, over its review: the new division among the others, then one league after the other.
#include "api/MasterMatch.h"
#include "api/TeamInfo.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/open/Home.h"
#include "scenes/town/Sky.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LightRays.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/Tween.h"
#include "ui/layered/Clips.h"
#include "ui/layered/Followers.h"
#include "ui/layered/XguiAECtrl.h"

namespace Palvo::Scenes::Home {
namespace DivisionAndLeagueOpen {
namespace {

constexpr float kArrival = .5f;        // seconds in which a league comes in; no tap counts meanwhile
constexpr int kAbove = 3, kBelow = 3;  // how many divisions are seen above the new one, and below it
constexpr int kSlots = kAbove + 1 + kBelow;

constexpr float kWidth = 700;     // of the whole pyramid
constexpr float kStep = 96;       // from one step to the next
constexpr float kGap = 10;        // between two steps
constexpr float kTopWidth = 440;  // of the highest step
constexpr float kWider = 36;      // each step is that much wider than the one above

// Seconds into the pyramid's clip.
constexpr float kBuilt = 1.2f;         // all steps are in their places
constexpr float kGone = kBuilt + .3f;  // they have faded out again

// Whether there is a division of this level. `levelCount` may not count the new one yet.
bool hasStep(int level, int opened, int levelCount) { return level >= 1 && level <= std::max(levelCount, opened); }

String nameLayer(int slot) { return Format::text("name{0}", slot); }

// How the steps move: they fall into place from the lowest up, and the new one swells. `top` is the level of the highest step,
// and `opened` that of the new one. Levels that don't exist have no step.
Ref<RUZoro3::SourceClip> pyramid(int top, int opened, int levelCount) {
    using namespace RUZoro3;
    // In seconds. Each step begins a little after the one below it.
    constexpr float kApart = .1f, kFall = .3f, kFadeIn = .2f, kLength = kGone + .1f;
    auto clip = emptyClip(int(kWidth), int(kSlots * kStep), kLength);
    for (int slot = 0; slot < kSlots; ++slot) {
        int level = top - slot;
        if (!hasStep(level, opened, levelCount)) continue;
        float begins = kApart * float(kSlots - 1 - slot);
        float y = (float(slot) + .5f) * kStep;  // the middle of the step

        constexpr int kNoSize = 0, kNoTint = 0xFFFFFF;
        Layer& layer = addPicture(*clip, kNoSize, kNoSize, kNoTint);  // shows nothing: ShowDivision() lets a Step follow it
        layer.name = nameLayer(slot);
        layer.positionX = curveOf({{0, kWidth / 2}});
        layer.positionY = curveOf({{begins, y - kStep}, {begins + kFall, y}});
        layer.opacity = curveOf({{begins, 0}, {begins + kFadeIn, 1}, {kBuilt, 1}, {kGone, 0}});
        if (level != opened) continue;
        layer.scaleX = curveOf({{.8f, 1}, {1, 1.2f}, {kBuilt, 1.06f}});
        layer.scaleY = layer.scaleX;
    }
    return clip;
}

struct Ground : engine::Visual {
    void Draw(engine::DrawList& list) const override {
        Rect area = node().rect();
        list.fill(area, palette::kNight);
        LightRays{.color = palette::kDusk, .count = 14, .turn = float(Clock::time()) * .1f, .reach = area.height}.Draw(
            list, area.center());
    }
};

// One division, as a step of the pyramid: open already, new, or still closed.
struct Step : Component, OwnLook {
    ELEMENT(Image, mSign);
    ELEMENT(RawImage, mPicture);
    ELEMENT(Label, mNameTxt);
    void Dress() override;

    void Set(int level, int opened) {
        struct State {
            Color ground, words;
            const char* sign;
        };
        constexpr State kOpen = {palette::kAccent, palette::kWhite, "check"};
        constexpr State kNew = {palette::kGold, palette::kInk, "star"};
        constexpr State kClosed = {Color::hex(0x39465C), palette::kSoft, "lock"};

        const State& state = level < opened ? kOpen : level == opened ? kNew : kClosed;
        node().GetComponent<Image>()->SetShape({.radius = 14, .shadow = 8, .fill = state.ground, .foot = {.6f, .6f, .68f}});
        mSign->SetShape({.fill = palette::kNothing, .icon = state.sign, .iconShare = .8f, .iconColor = state.words});
        mNameTxt->SetColor(state.words);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Ground, mBgPiramid, behind);
    ELEMENT(Town::Confetti, mConfetti, behind);
    ELEMENT(Button, mTapArea, behind);
    ELEMENT(Label, mWinTitleTxt);
    ELEMENT(XguiAECtrl, mDivisionList, tall(kSlots* kStep));
    ELEMENT(Step[kSlots], mDivisionListTxt);
    ELEMENT(RawImage, mLeagueIcon, span(.6f), tall(400));
    ELEMENT(Label, mLeagueName);
    ELEMENT(Label, mTapTxt, text("division_open_tap"), bottom);
};

// Shows all divisions from the highest one down, by pictures of their names. The second screen of this file overrides that.
class Scene : public Screen<Builder, View> {
protected:
    virtual int TopLevel() const { return mBuilder->mSSvDivisionAndLeagueReveal->division_level; }
    virtual void Name(Step& step, int level) {
        step.mNameTxt->SetActive(false);
        LoadAsync(*step.mPicture, AbName::DivisionReveal::DivisionNameImg(level));
    }

private:
    void Load() override {
        for (int league : mBuilder->mSSvDivisionAndLeagueReveal->league_ids) AddJob(AbName::Icon::League(league));
    }

    void Show() override {
        engine::kit::shout(mView->mWinTitleTxt, 64);
        for (auto& step : mView->mDivisionListTxt) step->SetActive(false);
        mView->mTapArea->onClick = bind(this, [this] { mIsTapped = true; });
        Reveal();
    }

    Routine Reveal() {
        auto& opened = *mBuilder->mSSvDivisionAndLeagueReveal;
        if (opened.new_open_division_lv > 0 && opened.division_level > 0) {
            ShowDivision();
            co_await WaitForTap();
            mView->mDivisionList->PlayAnimation(XguiAECtrl::END);
            co_await seconds(kGone - kBuilt);
        }
        for (int league : opened.league_ids) {
            ShowLeague(league);
            co_await WaitForTap();
        }
        mIsFinished = true;
        Close();
    }

    Routine WaitForTap() {
        co_await seconds(kArrival);
        mIsTapped = false;
        co_await until([this] { return mIsTapped; });
    }

    void ShowDivision() {
        auto& reveal = *mBuilder->mSSvDivisionAndLeagueReveal;
        mView->mWinTitleTxt->SetText(T("division_open_title"));
        mView->mLeagueIcon->SetActive(false);
        int levelCount = reveal.division_level;
        XguiAECtrl& list = *mView->mDivisionList;
        list.SetSourceClip(pyramid(TopLevel(), reveal.new_open_division_lv, levelCount));
        constexpr bool kLoops = true;
        list.m_AnimeParam = {{XguiAECtrl::START, 0, kBuilt, !kLoops}, {XguiAECtrl::END, kBuilt, kGone, !kLoops}};
        list.PlayAnimation(XguiAECtrl::START);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_UNLOCK);

        for (int slot = 0; slot < kSlots; ++slot) {
            int level = TopLevel() - slot;
            if (!hasStep(level, reveal.new_open_division_lv, levelCount)) continue;

            Step& step = *mView->mDivisionListTxt[slot];
            step.SetActive(true);
            step.Set(level, reveal.new_open_division_lv);
            Name(step, level);

            step.node().SetParent(&list.node());
            engine::kit::pin(step.node(), {.5f, .5f}, {kTopWidth + kWider * float(slot), kStep - kGap});
            auto* follower = step.node().AddComponent<RUZoro3::AELayerConstraint>();
            follower->player = &list;
            follower->layerName = nameLayer(slot);
        }
    }

    void ShowLeague(int id) {
        auto league = HttpRequest::GetMatchLeague(id);
        mView->mDivisionList->SetActive(false);
        mView->mWinTitleTxt->SetText(T("league_open_title"));
        mView->mLeagueName->SetText(league ? "<size=44>" + league->name + "</size>" : String(""));
        mView->mLeagueIcon->SetActive(true);
        mView->mLeagueIcon->SetCatchesRays(false);  // a tap on it is for mTapArea

        constexpr Vec3 kSmall = {.4f, .4f, 1}, kFull = {1, 1, 1};
        constexpr float kNoDelay = 0;
        TweenScale::Get(mView->mLeagueIcon->node(), "In", kSmall, kFull)
            .FromTo(kSmall, kFull, kArrival, kNoDelay, TweenBase::EaseType::BackOut);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_UNLOCK);
        LoadAsync(*mView->mLeagueIcon, AbName::Icon::League(id));
    }

    // The back key doesn't cut the animation short.
    void OnBack2PreviousScene() override {
        if (mIsFinished) Screen::OnBack2PreviousScene();
        else Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_CANCEL);
    }

    bool mIsTapped = false, mIsFinished = false;
};

// ---- Looks

void Step::Dress() {
    using namespace engine::kit;
    paint(node(), kWhite, {.radius = kRound});
    node().AddComponent<GroupAlpha>()->SetBlocksRays(false);
    put(row(stretched(node(), "Inside"), {.x = 18}, 14), mPicture, mNameTxt, mSign);
    sized(mPicture, 280, 60);
    say(mNameTxt, 32, kWhite);
    room(*mNameTxt.node(), {.width = 0, .height = 60, .growX = 1});
    sized(mSign, 44, 44);
}

SCREEN("Prefabs/Home/division_and_league_open", .look = Look::Poster)

}  // namespace
}  // namespace DivisionAndLeagueOpen

namespace DivisionAndLeagueOpen_v420 {
namespace {

// The newer screen, which the review of the year opens. It shows the new division among its neighbours, by the names that the
// server gives them.
class Scene : public DivisionAndLeagueOpen::Scene {
    int TopLevel() const override {
        return mBuilder->mSSvDivisionAndLeagueReveal->new_open_division_lv + DivisionAndLeagueOpen::kAbove;
    }
    void Name(DivisionAndLeagueOpen::Step& step, int level) override {
        auto* division =
            mBuilder->mSSvDivisionAndLeagueReveal->division_info_list.find([level](auto& one) { return one->level == level; });
        step.mNameTxt->SetText(division ? (*division)->name : String(""));
        step.mPicture->SetActive(false);
    }
};

SCREEN("Prefabs/Home/division_and_league_open_v420", .look = Look::Poster)

}  // namespace
}  // namespace DivisionAndLeagueOpen_v420
}  // namespace Palvo::Scenes::Home
