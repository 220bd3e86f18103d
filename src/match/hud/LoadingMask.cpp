#include "match/hud/LoadingMask.h"

#include "api/Championship.h"
#include "api/Common.h"
#include "api/MasterMatch.h"
#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/features/MatchModels.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/LoadAsync.h"

#include <cmath>
#include <numbers>

WIDGET(MatchUILoadingMask)
WIDGET(MatchUITouchPanel)

using namespace engine::kit;
using namespace Palvo;

static constexpr float kEndTime = .7f;            // seconds in which the bar fills up once everything is loaded
static constexpr float kMostWhileLoading = .99f;  // how full the bar may look until everything is loaded

template <class Row>
static String emblemIn(const Ref<Row>& row) {
    return row ? AbName::Icon::PngImg(row->emblem_name) : String("");
}

// The leagues of the national team belong to its cup, and go by the id of the cup.
static String emblemOfNationalCup(int id) {
    auto row = BaseData::MatchSpNationalCup().get(id);
    return AbName::Icon::SpImgName(row ? row->emblem_name : String(""));
}

// The picture of what is played for.
static String emblemOf(const MatchTopModel& model) {
    using namespace AbName::Icon;
    using enum SceneMode;
    if (IsStarChallenge(model.sceneMode)) return StarChallenge();

    constexpr int kTwoClubs = 2;
    switch (model.sceneMode) {
        case Normal:
            if (model.gameEvent == GameEvent::Cup) return emblemIn(HttpRequest::GetMatchCup(model.cupId));
            return model.gameEvent == GameEvent::League ? emblemIn(HttpRequest::GetMatchLeague(model.leagueId)) : String("");
        case LoserLeague: return SpLoser();
        case SpClubLeague:
        case SpClubFinalLeague: return SpClub(model.leagueId);
        case SpClubFinalCup: return SpClub(model.cupId);
        case SpNationalLeague:
        case SpNationalFinalLeague: return emblemOfNationalCup(model.leagueId);
        case SpNationalFinalCup: return emblemOfNationalCup(model.cupId);
        case PvPArena: return ArenaDivisionIcon(model.ArenaDivisionId);
        case EventTower: return model.TE_EmblemImg;
        case EventTrialTower: return model.TrialTowerEmblemImg;
        case DEvazad: return AbName::Icon::DEvazad(model.leagueId);
        case DEvazadCrowns: return AbName::Icon::DEvazadCrowns();
        case DEvazadZevazaQualify:
        case DEvazadZevazaFinalCup: return DEvazadZevaza();
        case NpcArenaDaily:
        case NpcArenaEvent: return model.NpcArena_EventMenu ? PngImg(model.NpcArena_EventMenu->emblem_img) : String("");
        case PvPFriend: return RoomMatch(kTwoClubs);
        case PvPRoom: return RoomMatch(model.roomMaxNum);
        case PvPEventCCT: return CCT();
        default:  // the championship
            return model.TrovexDivisionInfo ? TrovexDivisionIcon(model.TrovexDivisionInfo->img_name) : String("");
    }
}

void MatchUILoadingMask::StartFakeLoadingBar(float estimate_time, const MatchTopModel* model) {
    m_is_ending = false;
    m_estimate_time = estimate_time;
    m_elapsed_time = 0;
    String emblem = model ? emblemOf(*model) : String("");
    m_img_emblem->SetActive(!emblem.empty());
    if (!emblem.empty()) LoadAsync(*m_img_emblem, emblem);
    SetActive(true);
    OnFrame();
}

void MatchUILoadingMask::ReqEndFakeLoadingBar(const Callback<>& on_finish) {
    if (!running()) return on_finish();
    m_is_ending = true;
    m_estimate_time = kEndTime;
    m_elapsed_time = 0;
    m_on_finish = on_finish;
}

float MatchUILoadingMask::progress() const {
    if (m_estimate_time <= 0) return 0;
    // A quarter of a sine: the bar starts fast and ends slowly.
    float share = std::sin(m_elapsed_time / m_estimate_time * float(std::numbers::pi) / 2);

    // Once all is loaded, the bar goes on from its middle. It hasn't come so far by then, since the estimate is generous.
    return m_is_ending ? (share + 1) / 2 : std::min(share, kMostWhileLoading);
}

void MatchUILoadingMask::OnFrame() {
    m_elapsed_time = std::min(m_elapsed_time + Clock::deltaTime(), m_estimate_time);
    m_slider_progress->SetFillAmount(progress());
    m_txt_percentage->SetText(Format::text("{0:P0}", progress()));

    String words = T(m_estimate_time > 0 ? "match_loading_ui_txt_now_loading" : "match_loading_ui_txt_preparing");
    int dots = int(Clock::realTime() * 2) % 4;  // every half second one more, up to three
    for (int i = 0; i < dots; ++i) words += " .";
    m_txt_nowloading->SetText(words);

    if (!m_is_ending || m_elapsed_time < m_estimate_time) return;
    DaskExtensions::LeaveAfterimage({&node()});  // so that the mask fades away
    SetActive(false);
    std::exchange(m_on_finish, {})();
}

// ---- Looks

void MatchUILoadingMask::Dress() {
    node().GetOrAddComponent<Image>()->SetColor(kNight);
    Node& middle = dock(box(node(), "Middle"), {.5f, .5f}, {0, 60}, {620, 0});
    put(row(middle), m_img_emblem);
    sized(m_img_emblem, 260, 260);

    Node& foot = dock(box(node(), "Foot"), {.5f, 0}, {0, 90}, {620, 0});
    column(foot, {}, 10);
    Node& bar = plate(box(foot, "Bar"), {1, 1, 1, .18f}, 6);
    room(bar, {.height = 12, .growX = 1, .growY = 0});
    m_slider_progress.node()->SetParent(&bar);
    m_slider_progress.node()->Fill();
    plate(*m_slider_progress.node(), kGold, 6);

    Node& line = row(box(foot, "Line"));
    put(line, m_txt_nowloading, m_txt_percentage);
    say(m_txt_nowloading, 24, kSoft, kLeft, kRegular);
    room(*m_txt_nowloading.node(), {.height = 34, .growX = 1, .growY = 0});
    say(m_txt_percentage, 24, kWhite, kRight);
    sized(m_txt_percentage, 90, 34);
}

void MatchUITouchPanel::Dress() {
    m_btn_skip.node()->Fill();
    m_btn_skip.node()->GetComponent<Image>()->SetColor(kNothing);
    m_btn_skip.node()->GetComponent<Image>()->SetShape({});  // else the border of a button would be seen
    Node& hint = dock(box(node(), "Skip"), {1, 1}, {-20, -20}, {56, 44});
    paint(hint, kPlate, {.radius = 10, .icon = "forward", .iconShare = .5f, .iconColor = kWhite}).SetCatchesRays(false);

    // Every button has a label. This one says what it does by its icon.
    m_btn_skip.node()->GetComponentInChildren<Label>(Node::kWithInactive)->SetActive(false);
}
