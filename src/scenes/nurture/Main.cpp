#include "scenes/nurture/Main.h"

#include "api/Club.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/open/Dialog.h"
#include "model/open/Organization.h"
#include "model/open/Skit.h"
#include "scenes/nurture/EventDestUtil.h"
#include "shell/StaminaRecovery.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Rewards.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::StarChallenge::Main {

// A hint takes the place of the next milestone.
void View::ShowPlate(const EventNurtureMapViewResponse& board) {
    auto& mission = board.next_mission;
    String title = mission ? T("event_starchallenge_main_mission_title", mission->day) : String("");
    String text = mission ? mission->detail_info : String("");

    bool hasTips = board.tips && board.tips->is_active != 0;
    if (hasTips) {
        title = board.tips->tips_title;
        text = board.tips->tips_text;
    }

    mMissionRewardTitle->SetText(title);
    mMissionRewardText->SetText(text);
    mMissionIconImage->SetActive(mission && !hasTips);
    if (mission) mMissionIconImage->Load(AbName::Icon::StarIconDay(mission->day));
}

// The buttons keep their places, so that nothing else moves.
void View::HideObj() {
    for (auto* button : {&mOrganization, &mPlayerDetail, &mInfo, &mCardInfo, &mEndBtn, &mAutoBtn, &mAutoConfig}) {
        (*button)->SetInteractable(false);
        button->node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(0);
    }
    mCardPanel->HideBalloons();
}

Array<CardMain::Cell> Scene::today() const {
    return board().map_cell_tbl.empty() ? Array<CardMain::Cell>(0) : board().map_cell_tbl[0]->cell_list;
}

bool Scene::isStuck() const {
    return !today().find([](auto& card) { return card->disable_match == 0; });
}

bool Scene::lacksEnergy(const CardMain::Cell& card) const {
    auto& wallet = Context::GetResourceInfo();
    return card && wallet && wallet->sche_en < card->need_ap;
}

// However many screens of the run have led here, the way back leads out of the event.
void Scene::Load() {
    Util::SceneStack::NextSceneStackDellAll("Home.EventSelect", "HomeTop");
    LoadBackgroundAndMusic(*this);
    AddJobLoadSe(kSounds);
    if (auto offer = board().sche_en_recovery_info)
        Header::instance().SetRecovery(unbound([offer] { Shared::RecoverStamina(offer); }));
}

static void openTeam() {
    auto team = New<OrganizationTop::Builder>();
    team->mMode = OrganizationTop::DisplayMode::StarChallenge_DuringCardSel;
    team->mSceneMode = Shared::Match::SceneMode::StarTrainingMatch;
    team->ChangeScene();
}

void Scene::Show() {
    mView->ShowPlate(board());
    mView->mCardPanel->Init(board());
    mView->mCardPanel->mBtnCardEvent =
        bind(this, [this](const CardMain::Cell& card) { mView->StartRoutine(OnClickCardEvent(card)); });

    mView->mOrganization->onClick = [] { openTeam(); };
    mView->mPlayerDetail->onClick = opens<EventPlayerPointAssignment::Builder>();
    mView->mCardInfo->onClick = opens<EventGuide::Builder>();
    mView->mEndBtn->onClick = bind(this, [this] { mView->StartRoutine(AskToEnd()); });
    mView->mInfo->onClick = bind(this, [this] {
        auto skit = New<Overlay_::Argument>();
        skit->skit = board().skit_guide_map;
        if (skit->skit) skit->AddScene();
    });

    bool offersAuto = board().is_lock_auto != 1 && !today().empty();
    mView->mAutoBtn->SetActive(offersAuto);
    mView->mAutoConfig->SetActive(offersAuto);
    if (offersAuto) {
        int energy = today()[0]->need_ap;  // all cards of a day take the same
        mView->mAutoBtn->SetText(T("event_starchallenge_main_auto_btn") + "\n" +
                                 T("event_starchallenge_main_auto_btn_day", LocalizedNumberFormat4Cost(energy)));
    }
    mView->mAutoBtn->FakeInteractable(!isStuck());  // when it looks off, a tap asks whether the run shall end
    mView->mAutoConfig->SetInteractable(!isStuck());
    mView->mAutoBtn->onClick = bind(this, [this] { mView->StartRoutine(OnAutoStartClick()); });
    mView->mAutoConfig->onClick = bind(this, &Scene::OnClickAutoConfig);

    // After a milestone the board opens without its header, which comes back when the first window over the board closes.
    mHidesHeader = board().is_prize_reach == 1;
    mView->onInitHeader += bind(this, [this] {
        if (std::exchange(mHidesHeader, false)) Header::instance().Hide();
        if (isBusy()) LockBoard(true);
    });

    mView->StartRoutine(StartActions());
}

void Scene::OnBack2PreviousScene() {
    if (!isBusy()) Screen::OnBack2PreviousScene();
}

// A window that closes makes the header usable again. It mustn't be while the cards can't be tapped.
void Scene::OnStartControl() {
    Screen::OnStartControl();
    if (isBusy()) LockBoard(true);
}

Routine Scene::AskToEnd(const char* reason) {
    // The dialog has no callback, since Confirm() waits for the answer.
    auto dialog = Scenes::Dialog::ArgumentType5(T(reason ? reason : "event_starchallenge_dialog_end_btn"));
    if (reason) {
        dialog->buttons = {{T("event_starchallenge_dialog_ok_text")}, {T("event_starchallenge_dialog_cancel_text")}};
        AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::PLAYER_UNAVAILABLE);
    }
    if (co_await Confirm(dialog)) ToResult(board().result_info);
}

Routine Scene::OnClickCardEvent(CardMain::Cell card) {
    constexpr int kMoveCue = 1;
    if (lacksEnergy(card)) co_return Shared::RecoverStamina(board().sche_en_recovery_info);
    if (card->disable_match == 1) {
        co_await AskToEnd(isStuck() ? "event_starchallenge_dialog_event_text" : "event_starchallenge_dialog_player_text");
        co_return;
    }

    bool isAuto = IsAuto();  // counts for this card even if auto-progress is stopped meanwhile
    auto move = co_await Job(EventNurtureMapMoveExecRequest::Create(
        {.total_idx = board().map_cell_tbl[0]->total_idx, .pos_x = card->pos_x, .is_auto = isAuto}));

    mIsMoving = true;
    LockBoard(true);
    mView->HideObj();
    if (move->resource) Context::SetResourceInfo(move->resource);

    // If the run goes on by itself, the list at its end has the card's prizes, too.
    AutoScheduling::AddRewardItems(card->prize_list, AutoScheduling::RewardMatch);
    AutoScheduling::EnableDisplayPrizes(AutoScheduling::RewardMatch);

    Sound::PalvoSound::Play(kSounds, kMoveCue);
    co_await mView->mCardPanel->MoveCardAnime();

    auto window = New<MainCardTap::Builder>();
    window->mCardInfo = card;
    window->mRespInfo = move;
    window->mButtonCallBack = bind(this, [this, move, isAuto] { mView->StartRoutine(OnFinishMapMove(move, isAuto)); });
    window->AddScene();
}

// The step to which each type of card leads, from type 1 on.
constexpr int kDestinations[] = {
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NATIONAL_TEAM_INFO,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_SELECT_LIST,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ABILITY_GET_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_GET_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_GET_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CONDITION_UP_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PLAYABLE_NUM_UP_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_COMBINATION_UP_SELECT,
    GameDef::EVENT_NURTURE_DEST_TYPE_CELL_RANDOM_SELECT,
};

// What auto-progress sends instead of opening the card's screen. None for a lesson, which costs points: it is passed by.
static Ref<RORUR::Http::Request> shortCutOf(int type) {
    constexpr int kNoAnswer = 0;
    const Array<int64_t> kNobody;
    switch (type) {
        case GameDef::EVENT_NURTURE_MAP_CELL_TYPE_CONDITION_UP: return EventNurtureCellConditionUpExecRequest::Create();
        case GameDef::EVENT_NURTURE_MAP_CELL_TYPE_PLAYABLE_NUM_UP:
            return EventNurtureCellPlayableNumUpExecRequest::Create(kNobody, kServerChooses);
        case GameDef::EVENT_NURTURE_MAP_CELL_TYPE_COMBINATION_UP:
            return EventNurtureCellCombinationUpExecRequest::Create(kNobody, kServerChooses);
        case GameDef::EVENT_NURTURE_MAP_CELL_TYPE_RANDOM:
            return EventNurtureCellRandomExecRequest::Create(kNoAnswer, kServerChooses);
        default: return nullptr;
    }
}

Routine Scene::OnFinishMapMove(Ref<EventNurtureMapMoveExecResponse> move, bool isAuto) {
    co_await DaskExtensions::WaitSceneOpened<Builder>();  // until the window with the card has given control back to the board
    LockBoard(true);

    int type = move->cell_type;
    if (type < 1 || type > int(std::size(kDestinations))) {
        logWarning(Format::text("A card of the unknown type {0} was played.", type));
        co_return ToBoard();
    }

    bool isMatch = type <= GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_CHALLENGE;
    if (isAuto && !isMatch) {
        if (auto request = shortCutOf(type)) co_await Job(request);
        co_return ToBoard();
    }

    // This card only opens a window over the board, and tells no story.
    if (type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_CONDITION_UP) co_return New<Toneup::Dialog::Builder>()->AddScene();

    auto next = EventDestUtil::ScreenOf(kDestinations[type - 1], move->skit);
    // A random event tells its story itself, as that ends with a question.
    Tell(type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_RANDOM ? nullptr : move->skit,
        unbound([next] { next->ChangeSceneNoReturn(); }));
}

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    constexpr float kButton = 112;
    veil(node());
    put(page(node()), mPlate, mCardPanel, mButtons);

    Node& top = row(plate(*mPlate.node()), {.x = 10, .y = 8});
    put(top, mMissionIconImage);
    sized(mMissionIconImage, 76, 76);
    Node& words = column(box(top));
    put(words, mMissionRewardTitle, mMissionRewardText);
    room(words, {.width = 200, .height = 76, .growX = 1});
    say(mMissionRewardTitle, 24, kGold, kLeft);
    say(mMissionRewardText, 22, kWhite, kLeft, kRegular);
    put(top, mInfo, mCardInfo, mEndBtn);
    face(mInfo, "question", 64);
    face(mCardInfo, "clone", 64);
    face(mEndBtn, "flag-checkered", 64);

    Node& buttons = put(row(*mButtons.node()), mOrganization, mPlayerDetail, mAutoBtn, mAutoConfig);
    room(buttons, {.height = kButton, .growX = 1, .growY = 0});
    sized(mOrganization, 160, kButton);
    sized(mPlayerDetail, 160, kButton);
    room(*mAutoBtn.node(), {.width = 240, .height = kButton, .growX = 1});
    face(mAutoConfig, "cog");
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_main_parts", .tab = Header::Home, .top = Header::StarChallenge, .menu = false,
    .players = true)

}  // namespace Palvo::Scenes::StarChallenge::Main
