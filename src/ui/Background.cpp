#include "ui/Background.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "framework/ab/Manager.h"
#include "framework/ui/Manager.h"
#include "ui/Tween.h"

#include <cmath>

using engine::Texture;

namespace Palvo::Base::BG {
namespace {

constexpr float kFadeTime = .3f;    // seconds
constexpr float kVeilIn = .1f;      // seconds, in which a page goes
constexpr float kVeilStays = .15f;  // seconds, until the next page is there
constexpr int kHindmost = -1000;    // behind all other canvases
constexpr int kBlurCopies = 12;
constexpr float kBlurUnit = 3;            // canvas units that a blur of 1 reaches
constexpr float kGoldenAngle = 2.39996f;  // radians between two copies, which spreads them evenly

// Each picture, and the screens that it stands behind.
constexpr std::pair<const char*, std::string_view> kSceneBgFile[] = {
    {"bg_option",
        "RegionSelect ItemList Wear.List SecretarySelect ClubEditTop UniformNumberEditTop UniformNumberEditSelect OptionTop "
        "TitleOptionTop AccountTakeoverSetting FriendTop FriendList PresentBox GlobalMenu.UserInfo "
        "GlobalMenu.ClubhouseBgChange GlobalMenu.SubMenu GlobalMenu.SubMenu.ClubInfo GlobalMenu.SubMenu.PlayerScore "
        "GlobalMenu.SubMenu.ScoreRanking GlobalMenu.SubMenu.ClubHistory GlobalMenu.SubMenu.ClubHistory.Detail "
        "RegionsSelectDetail ClubEditEmblem UniformEdit UniformParts ClubEditUniformSet ReviewYear"},
    {"bg_match_pvp",
        "MatchPvP.Select MatchPvP.Arena.Top ArenaDivisionUpdate MatchPvP.TROVEX.Top MatchPvP.TROVEX.ExtendTop PvPMatchTop "
        "PvPMatchResult MatchPvP.TROVEX.OverallInfo MatchPvP.TROVEX.Support.Top MatchPvP.TROVEX.Support.Tournament "
        "MatchPvP.TROVEX.Watch.Tournament"},
    {"bg_human_affairs",
        "ScoutContract ScoutingReportList HumanResourceTop GachaTop ScoutSelection Gacha.Detail GachaHome "
        "Gacha.TicketExchange ZizavHumanResourceTop ZIzavTeamPlayerSlot ZIzavPlayerRental ZModAgentContract "
        "ZIzavAgentConfirm"},
    {"bg_shop", "ShopTop Shop CpShop ShopSelectWindow MonthlyPassDetail"},
    {"bg_town", "EquipmentDetail EquipmentEdit EquipmentEditTop EquipmentNew FacilityEdit FacilityNew"},
    {"bg_player_list", "StaffSummary"},
    {"bg_drama_ground", "Tryout"},
    {"bg_town_stadium", "Stadium"},
    {"bg_town_clubhouse", "ClubHouse"},
    {"bg_town_fanservice", "FanService"},
    {"bg_player_details", "AthleteDevelopment"},
    {"bg_scout_ticket", "BoxTop"},
    {"bg_study_abroad",
        "TransferTraining.Top TransferTraining.PlayerSelect TransferTraining.ClubSelect TransferTrainingAllReady "
        "TransferTrainingInfo TransferTraining.Result TransferTraining.Overwrite"},
    {"bg_organization", "RorizIrodiTop RorizIrodiItem RorizIrodiPlayerList CampaignBonusInfo"},
    {"bg_rorizirodi_appearance", "RorizIrodiAppearanceMenu"},
    {"bg_drama", "LiftUpDownResult"},
    {"bg_option_02", "Home.EventSelect EventRankingLeagueList MatchLeagueRankingInfo"},
    {"bg_tower_event_match", "NpcArena.MatchReward"},
    {"bg_match_room", "RoomMatch.Confirmation"},
    {"bg_panelmission", "PanelMission"},
    {"bg_event_cct", "EventCCT.Top EventCCT.OpponentSelect"},
    {"bg_event_everybody_plays", "EverybodyPlays.Top EverybodyPlays.Ranking EverybodyPlays.Reward"},
};

// `ids` has a space between two ids. One that is only a part of another id doesn't count.
bool hasId(std::string_view ids, std::string_view id) {
    for (size_t at = ids.find(id); at != ids.npos; at = ids.find(id, at + 1)) {
        size_t end = at + id.size();
        bool isBegin = at == 0 || ids[at - 1] == ' ';
        bool isEnd = end == ids.size() || ids[end] == ' ';
        if (isBegin && isEnd) return true;
    }
    return false;
}

Handle<Manager> gInstance;

}  // namespace

Manager& Manager::instance() {
    if (gInstance) return *gInstance;
    Node* node = Node::Create("Bg", RORUR::Ui::Manager::Root());
    node->Fill();
    node->AddComponent<Canvas>()->SetSortingOrder(kHindmost);
    gInstance = node->AddComponent<Manager>();
    return *gInstance;
}

String Manager::pictureOf(std::string_view sceneId) {
    for (auto& [picture, ids] : kSceneBgFile)
        if (!sceneId.empty() && hasId(ids, sceneId)) return String(picture) + ".png";
    return nullptr;
}

const String& Manager::currentImageName() { return instance().mName; }

void Manager::Set(const String& name, const Ref<Texture>& texture) {
    Manager& manager = instance();
    manager.mOld = std::exchange(manager.mNew, texture);
    manager.mName = name;
    manager.mFade = 0;
}

void Manager::Load(const String& name, const Callback<>& done) {
    Manager& manager = instance();
    if (name.empty() || name == manager.mName) return done();
    auto data = RORUR::Ab::Manager::GetData(name);
    if (!data) return done();

    // From now on, mName tells which picture was asked for last.
    String before = std::exchange(manager.mName, name);
    RORUR::Ab::Manager::Load(data, unbound([name, before, done](Ref<RORUR::Ab::Data> data) {
        auto texture = RORUR::Ab::Manager::LoadAsset<Texture>(data);
        if (instance().mName != name) return done();  // another picture has been asked for meanwhile
        if (texture) Set(name, texture);
        else instance().mName = before;
        done();
    }));
}

void Manager::SetBgImage(const String& name) {
    Load(name, [] {
        instance().mFade = 1;
        instance().mOld = nullptr;
    });
}

void Manager::Hide() {
    Set("", nullptr);
    instance().mOld = nullptr;
}

void Manager::Veil(const Node* leaving) {
    Node& ground = instance().node();
    if (!ground.Find("Veil")) engine::kit::veilBehindPages(ground);
    Node& veil = *ground.Find("Veil");
    veil.SetActive(true);

    TweenAlpha& fade = TweenAlpha::Get(veil, "Fade", 0, 1);
    fade.SetEndCb({});

    // A page's own veil vanishes at once, so this one must be there in full.
    bool hasOwnVeil = leaving && leaving->Find("Veil");
    if (hasOwnVeil) fade.Init(1);
    else fade.To(1, kVeilIn);
}

void Manager::Unveil(const Node* coming) {
    Node* veil = instance().node().Find("Veil");
    if (!veil) return;
    TweenAlpha& fade = TweenAlpha::Get(*veil, "Fade", 0, 1);
    fade.SetEndCb(bind(veil, [veil] { veil->SetActive(false); }));
    bool hasOwnVeil = coming && coming->Find("Veil");  // which takes the place of this one
    float fadeTime = hasOwnVeil ? 0 : kFadeTime;
    fade.To(0, fadeTime, kVeilStays);
}

void Manager::EndFades() {
    instance().mFade = 1;
    instance().mOld = nullptr;

    Node* veil = instance().node().Find("Veil");
    if (!veil) return;
    TweenAlpha::Get(*veil, "Fade", 0, 1).Init(0);
    veil->SetActive(false);
}

float Manager::blur() { return instance().mBlur; }
void Manager::SetBlur(float size) { instance().mBlur = size; }

void Manager::OnFrame() {
    if (mFade == 1) return;
    mFade = std::min(mFade + Clock::unscaledDeltaTime() / kFadeTime, 1.f);
    if (mFade == 1) mOld = nullptr;
}

// A picture covers the screen; what doesn't fit is left out on both sides.
void Manager::drawPicture(engine::DrawList& list, const Ref<Texture>& picture, float alpha) const {
    if (!picture) return;
    Rect all = node().rect();
    Vec2 size = {float(picture->width()), float(picture->height())};
    size = size * std::max(all.width / size.x, all.height / size.y);
    Vec2 corner = all.center() - size * .5f;

    // A blurred picture is the mean of several copies on a spiral. Each copy is drawn over the ones before it, and is fainter
    // than they are, so that all count alike.
    for (int copy = 0; copy < (mBlur > 0 ? kBlurCopies : 1); ++copy) {
        float radius = mBlur * kBlurUnit * std::sqrt(float(copy) / kBlurCopies);
        float angle = float(copy) * kGoldenAngle;
        Vec2 shift = Vec2{std::cos(angle), std::sin(angle)} * radius;
        Color color = {1, 1, 1, alpha / float(copy + 1)};
        list.picture(picture, {corner.x + shift.x, corner.y + shift.y, size.x, size.y}, {0, 0, 1, 1}, color);
    }
}

// The new picture fades in over the old one. If there is no new one, the old one fades out.
void Manager::Draw(engine::DrawList& list) const {
    drawPicture(list, mOld, mNew ? 1 : 1 - mFade);
    drawPicture(list, mNew, mFade);
}

}  // namespace Palvo::Base::BG
