#include "scenes/match/TutorialFlow.h"

#include "api/Replay.h"
#include "api/Skit.h"
#include "engine/ui/Selectable.h"
#include "match/director/MatchManager.h"
#include "match/hud/BroadcastPanel.h"
#include "match/hud/MainPanel.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/PausePanel.h"
#include "model/Tutorial.h"
#include "model/open/Skit.h"
#include "shell/StepFlow.h"
#include "ui/PickUp.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::FootballMatch {

constexpr int kFirstLesson = 5;                    // steps of the match
enum Phase { Speed = 4, Skill, Zevori, Leaving };  // each lesson has the number of its story in the tutorial

static bool hasSkill(const PALVO_MatchHistory& step) {
    using MatchHistoryExtensions::isSkillInHistory;
    return isSkillInHistory(step, HIST_SKILL_SLOT::FIRST) || isSkillInHistory(step, HIST_SKILL_SLOT::SECOND);
}

void TutorialFlow::Begin(MatchManager& match) {
    m_match_manager = &match;
    match.onStep = bind(this, &TutorialFlow::OnHistoryPlayJustStart);
    CoTutorial();
}

void TutorialFlow::OnHistoryPlayJustStart(const PALVO_MatchHistory& step) {
    // The lesson about skills follows the first step that shows one.
    if (skill_step < 0 && mStep >= kFirstLesson && hasSkill(step)) skill_step = step.step() + 1;
    mStep = step.step();
}

Routine TutorialFlow::CoTutorial() {
    auto& main = *m_match_manager->m_ui_ctrl->m_main_ui;
    main.m_btn_pause->SetInteractable(false);
    m_match_manager->m_block_suspend_resume_autopause = true;  // the menu of a paused match would lie over the lessons

    co_await until([this] { return mStep >= kFirstLesson; });
    co_await Lesson(Speed, main.m_btn_match_speed);
    // This wait blocks all taps: one tap too many would turn the highest speed into the lowest.
    co_await StepFlow::WaitByTimer(.5f);
    co_await until([this] { return skill_step >= 0 && mStep >= skill_step; });
    co_await Lesson(Skill);

    // The next lesson comes a step before the first highlight.
    auto plays = MatchConnection::GetZevoriPlay();
    auto play = plays.get(0);
    if (play) {
        co_await until([this, play] { return mStep + 1 >= play->st; });
        co_await Lesson(Zevori);
        // The last one follows when the highlight has been over for two steps. If the match ends before, nobody has to learn how
        // to leave it.
        co_await until([this, play] { return mStep >= play->en + 2; });
    }

    co_await Lesson(Leaving, main.m_btn_pause);
    m_match_manager->m_block_suspend_resume_autopause = false;
    auto& pause = *m_match_manager->m_ui_ctrl->m_pause_ui;
    co_await until([&pause] { return pause.state() == MatchUIBehaviour::IN; });
    Util::UI::PickUpObject(pause.m_btn_exit->node());  // only the exit can be tapped from now on
}

// Tells a story. Then only the button can be tapped: once, or until the highest speed is reached.
Routine TutorialFlow::Lesson(int phase, Button* button) {
    m_match_manager->m_is_pause_tutorial = true;
    if (auto story = Base::Tutorial::Manager::GetSkit(phase))
        co_await DaskExtensions::Answered([&](const Callback<>& told) {
            auto skit = New<Overlay_::Argument>();
            skit->skit = story;
            skit->doneCb = told;
            skit->AddScene();
        });

    if (button) {
        button->SetInteractable(true);
        bool isTapped = false;
        Callback<> tapped = bind(this, [&isTapped] { isTapped = true; });
        Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(button->node());
        MatchUIBroadcastItemView::is_tutorial_match_grey_out = true;  // dims the teams' colours, like all but the button
        button->onClick += tapped;
        co_await until([&] { return isTapped && (phase != Speed || m_match_manager->IsMatchUiSpeed(MTC_MATCH_SPEED_HIGHEST)); });
        button->onClick -= tapped;
        MatchUIBroadcastItemView::is_tutorial_match_grey_out = false;
        if (pointer) pointer->Release();
    }
    m_match_manager->m_is_pause_tutorial = false;
}

}  // namespace Palvo::Scenes::FootballMatch
