#include "ui/Background.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Palette.h"
#include "framework/ab/Manager.h"
#include "framework/ui/Manager.h"

#include <cmath>

using engine::Texture;

namespace Palvo::Base::BG {
namespace {

constexpr float kFadeTime = .3f;
constexpr float kDimTime = .15f, kBrightenTime = .4f;
constexpr Color kDimmed = palette::faded(palette::kNavy, .9f);
constexpr int kHindmost = -1000;
constexpr int kBlurCopies = 12;
constexpr float kBlurUnit = 3;            // canvas units that a blur of 1 reaches
constexpr float kGoldenAngle = 2.39996f;  // radians between two copies, which spreads them evenly
constexpr Color kSurroundings = {.6f, .6f, .6f};
constexpr float kSoftEdge = 80;  // how far a picture blends into its surroundings

// The screens of each picture.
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
        "MatchPvP.TROVEX.Watch.Tournament MatchPvP.TROVEX.Reward PvPReward ArenaDivisionList ArenaEventRankingInfo"},
    {"bg_human_affairs",
        "ScoutContract ScoutingReportList HumanResourceTop GachaTop ScoutSelection GachaHome "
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

bool names(std::string_view ids, std::string_view id) {
    for (size_t at = 0; (at = ids.find(id, at)) != ids.npos; ++at) {
        size_t end = at + id.size();
        if ((at == 0 || ids[at - 1] == ' ') && (end == ids.size() || ids[end] == ' ')) return true;
    }
    return false;
}

Handle<Manager> gInstance;

}  // namespace

// Each pixel is the mean of an area that reaches to the middle of its neighbours, so that they flow into one another.
Ref<Texture> blurred(Texture& picture) {
    constexpr int kColumns = 24;
    int width = picture.width();
    int height = picture.height();
    int rows = std::max(kColumns * height / width, 1);
    auto pixels = engine::Graphics::pixels(picture);
    if (pixels.empty()) return nullptr;
    auto edge = [](int cell, int cells, int length) { return std::clamp((2 * cell + 1) * length / (2 * cells), 0, length); };

    std::vector<uint8_t> made;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < kColumns; ++column) {
            int left = edge(column - 1, kColumns, width);
            int right = edge(column + 1, kColumns, width);
            int top = edge(row - 1, rows, height);
            int bottom = edge(row + 1, rows, height);

            size_t sums[3] = {};
            size_t count = size_t(right - left) * size_t(bottom - top);
            for (int y = top; y < bottom; ++y)
                for (int x = left; x < right; ++x)
                    for (size_t i = 0; i < 3; ++i) sums[i] += pixels[(size_t(y) * size_t(width) + size_t(x)) * 4 + i];
            for (size_t sum : sums) made.push_back(uint8_t(sum / std::max(count, size_t(1))));
            made.push_back(255);
        }
    return Texture::fromPixels(kColumns, rows, made.data());
}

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
        if (!sceneId.empty() && names(ids, sceneId)) return String(picture) + ".png";
    return nullptr;
}

const String& Manager::currentImageName() { return instance().mName; }

void Manager::Set(const String& name, const Ref<Texture>& texture) {
    Manager& all = instance();
    all.mOld = std::exchange(all.mNew, {texture, nullptr});
    all.mName = name;
    all.mFade = 0;
}

void Manager::Load(const String& name, const Callback<>& done) {
    Manager& all = instance();
    auto data = name.empty() || name == all.mName ? nullptr : RORUR::Ab::Manager::GetData(name);
    if (!data) return done();
    String before = std::exchange(all.mName, name);
    RORUR::Ab::Manager::Load(data, unbound([name, before, done](Ref<RORUR::Ab::Data> data) {
        auto texture = RORUR::Ab::Manager::LoadAsset<Texture>(data);
        if (instance().mName != name) return done();  // another one has come meanwhile
        if (texture) Set(name, texture);
        else instance().mName = before;
        done();
    }));
}

void Manager::SetBgImage(const String& name) {
    Load(name, [] {
        instance().mFade = 1;
        instance().mOld = {};
    });
}

void Manager::Hide() {
    Set("", nullptr);
    instance().mOld = {};
}

float Manager::blur() { return instance().mBlur; }
void Manager::SetBlur(float size) { instance().mBlur = size; }

// Whether a picture that shows all of its height would leave room at its sides.
bool Manager::isTooNarrow(const Texture& picture) const {
    Rect all = node().rect();
    return all.width * float(picture.height()) > all.height * float(picture.width()) * 1.01f;
}

void Manager::OnFrame() {
    for (Layer* layer : {&mOld, &mNew})
        if (layer->picture && !layer->surroundings && isTooNarrow(*layer->picture))
            layer->surroundings = blurred(*layer->picture);

    float time = Clock::unscaledDeltaTime();
    mDim = mIsDimmed ? std::min(mDim + time / kDimTime, 1.f) : std::max(mDim - time / kBrightenTime, 0.f);

    if (mFade == 1) return;
    mFade = std::min(mFade + Clock::unscaledDeltaTime() / kFadeTime, 1.0f);
    if (mFade == 1) mOld = {};
}

// It covers the screen, and what doesn't fit is left out on both sides. One that is too narrow is seen whole: it flows into
// a blurred copy, which covers the rest.
void Manager::drawLayer(engine::DrawList& list, const Layer& layer, float alpha) const {
    if (!layer.picture) return;
    Rect all = node().rect();
    Vec2 size = {float(layer.picture->width()), float(layer.picture->height())};
    Vec2 center = all.center();
    float asWide = all.width / size.x;
    float asHigh = all.height / size.y;
    bool isNarrow = layer.surroundings && isTooNarrow(*layer.picture);
    auto draw = [&](const Ref<Texture>& texture, float scale, Vec2 shift, Color color) {
        Vec2 corner = center - size * (scale / 2) + shift;
        list.picture(texture, {corner.x, corner.y, size.x * scale, size.y * scale}, {0, 0, 1, 1}, color);
    };
    if (isNarrow) draw(layer.surroundings, asWide, {}, kSurroundings * Color{1, 1, 1, alpha});

    size_t mark = list.mark();
    float scale = isNarrow ? asHigh : std::max(asWide, asHigh);
    // Blurred, it is the mean of copies on a spiral.
    for (int copy = 0; copy < (mBlur > 0 ? kBlurCopies : 1); ++copy) {
        float radius = mBlur * kBlurUnit * std::sqrt(float(copy) / kBlurCopies);
        float angle = float(copy) * kGoldenAngle;
        Vec2 shift = Vec2{std::cos(angle), std::sin(angle)} * radius;
        draw(layer.picture, scale, shift, {1, 1, 1, alpha / float(copy + 1)});
    }
    if (!isNarrow) return;
    auto fadeAtEdges = [&](Vec2& place, Color& color) {
        float inside = size.x * scale / 2 - std::abs(place.x - center.x);
        float share = std::clamp(inside / kSoftEdge, 0.f, 1.f);
        color = color * Color{share, share, share, share};
    };
    list.rework(mark, fadeAtEdges, kSoftEdge);
}

// The old one is seen until the new one covers it.
void Manager::Draw(engine::DrawList& list) const {
    drawLayer(list, mOld, mNew.picture ? 1 : 1 - mFade);
    drawLayer(list, mNew, mFade);
    if (mDim > 0) list.fill(node().rect(), palette::faded(kDimmed, kDimmed.a * mDim));
}

}  // namespace Palvo::Base::BG
