// The map of the town: its buildings lead to the stadium, the clubhouse and the fan events.
#include "scenes/town/Town.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/ZIzavTown.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "scenes/town/Sky.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Tween.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::TownTop {
namespace {

using namespace Town;
using namespace engine::kit;

constexpr Vec2 kMapSize = {1200, 1700};

// Where a building stands. sandbox/content/TownMap.cpp paints the ground for it at the same place.
struct Plot {
    Vec2 middle;       // from the middle of the map
    Vec2 picture;      // the size of the building's picture
    float depth;       // from the middle of the plot down to the lower edge of the picture
    Vec2 touch;        // the size of what can be tapped
    Vec2 touchOffset;  // from the middle of the plot to the middle of what can be tapped
};
constexpr float kTweenIntervalSec = 5;  // between two buildings that stretch
constexpr float kLargestScale = 1.15f;  // the map grows no further than this to fill a wide screen

// Where a building is tapped, with its sign and what is said about it.
struct BtnParts : Component, OwnLook {
    ELEMENT(Button, mButton, say(""));
    ELEMENT(Confetti, mConfetti);
    ELEMENT(Node, mSigns);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Node, mComboSign);
    ELEMENT(Label, mComboTxt, text("town_top_combo"));
    ELEMENT(Node, mBalloon);
    ELEMENT(Shared::CountDownTimer, mTimer, say(""));

    void Cover(const Plot& plot) { pin(node(), {.5f, .5f}, plot.touch).SetAnchoredPosition(plot.middle + plot.touchOffset); }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RawImage, mMap, banner);
    ELEMENT(RawImage[2], mOutskirts);  // what lies beside the map in a wide window
    ELEMENT(RawImage[2], mBuildings);
    ELEMENT(RawImage, mFanServiceImg);
    ELEMENT(Weather, mWeather);
    ELEMENT(BtnParts, mStadium);
    ELEMENT(BtnParts, mClubHouse);
    ELEMENT(BtnParts, mFanService);
    ELEMENT(Label, mSupporterTitle, text("town_top_supporter"));
    ELEMENT(Label, mSupporterTxt);

    void Dress() override;

    // The map covers the screen, as far as that keeps the buildings in sight.
    void OnFrame() override {
        Rect screen = node().rect();
        float scale = std::max({1.f, std::min(screen.width / kMapSize.x, kLargestScale), screen.height / kMapSize.y});
        mMap.node()->SetLocalScale({scale, scale, 1});

        bool isWide = screen.width > kMapSize.x * scale;
        for (auto& side : mOutskirts)
            if (isWide && side->texture() != mMap->texture()) side->SetTexture(mMap->texture());

        // It rains beside the map, too.
        float beside = isWide ? screen.width / scale - kMapSize.x : 0;
        mWeather.node()->SetSizeDelta({beside, 0});
    }
};

class Scene : public Screen<Builder, View> {
    BtnParts& site(Type type) const { return type == Type::Stadium ? *mView->mStadium : *mView->mClubHouse; }
    RawImage& building(Type type) const { return *mView->mBuildings[int(type)]; }

    void Load() override {
        auto take = [this](auto reply) { OnTown(New<TownModel>(reply)); };
        if (!GameMode::isMainCareer()) AddJob(HttpRequest::ZIzavTown::ZIzavTownHomeRequest::Create(), take);
        else AddJob(Api::TownHomeRequest::Create(), take);
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void OnTown(const Ref<TownModel>& model) {
        mModel = model;
        auto& town = *model->Data;

        // The guide leads through the town in sunshine.
        if (town.guide_town && town.guide_town->skit) Context2::ChangeSunnyTownWeather();
        if (mBuilder->mRedirectScene != RedirectScene::None) return Redirect();
        for (Type type : {Type::Stadium, Type::ClubHouse}) {
            Facility facility = model->Get(type);
            LoadPictures(type, facility.tileId);
            // Somebody may be looking when the building is finished. The town would vanish until its new map was there.
            if (facility.schedule) LoadPictures(type, facility.schedule->view_tile_id);
        }
    }

    void LoadPictures(Type type, int tileId) {
        AddJob(KindOf(type).building(tileId));
        if (type == Type::Stadium) AddJob(AbName::Town::Bg(tileId));
    }

    void Redirect() {
        RedirectScene to = mBuilder->mRedirectScene;
        if (to == RedirectScene::Stadium) With<Stadium::Builder>(mModel)->ChangeSceneNoReturn();
        else if (to == RedirectScene::ClubHouse) With<ClubHouse::Builder>(mModel)->ChangeSceneNoReturn();
        else With<FanService::Builder>(mModel)->ChangeSceneNoReturn();
    }

    // A map that only leads on to another screen is never shown.
    void _OnStartScene() override {
        if (mBuilder->mRedirectScene == RedirectScene::None) Screen::_OnStartScene();
    }

    void Show() override {
        auto& town = *mModel->Data;
        mView->mSupporterTxt->SetText(LocalizedNumberFormat(town.supporter_num));
        mView->mWeather->mKind = Context2::townWeather();
        LoadAsync(*mView->mFanServiceImg, AbName::Town::FunService(town.fan_service_img_type));
        SetViewParts(Type::Stadium);
        SetViewParts(Type::ClubHouse);
        ShowFanService();
        mView->StartRoutine(PlayTweenAll());
        Explain(town.guide_town, ReportSeen::IfNeeded, *mView, [this](int flag) -> Node* {
            if (flag == GameDef::SKIT_CL_FLAG_TOWN_STADIUM) return mView->mStadium.node();
            if (flag == GameDef::SKIT_CL_FLAG_TOWN_CLUBHOUSE) return mView->mClubHouse.node();
            return Palvo::Base::Drama::LogUnknownRequest(flag, "タウンでは");
        });
    }

    void SetViewParts(Type type) {
        Facility facility = mModel->Get(type);
        BtnParts& parts = site(type);
        ShowBuilding(type, facility.tileId);
        parts.mNameTxt->SetText(T(type == Type::Stadium ? "town_top_stadium_lbl" : "town_top_clubhouse_lbl"));
        parts.mButton->onClick = bind(this, [this, type] { Enter(type); });
        parts.mConfetti->SetActive(false);
        parts.mComboSign->SetActive(!facility.comboIds.empty());
        auto& work = facility.schedule;
        bool isBuilding = work && Context::GetTimeEstimate(int64_t(work->sche_end_tm)) > 0;
        parts.mBalloon->SetActive(isBuilding || facility.isCompleted);
        constexpr const char* kNoFinishText = "";  // Celebrate() writes it
        if (isBuilding)
            parts.mTimer->StartTimer(
                int64_t(work->sche_end_tm), T("town_top_building"), kNoFinishText, bind(this, [this, type, work] {
                    ShowBuilding(type, work->view_tile_id);
                    Celebrate(type);
                }));
        else if (facility.isCompleted) Celebrate(type);
    }

    // In the second career, the fans have their building, but no events.
    void ShowFanService() {
        BtnParts& parts = *mView->mFanService;
        auto& running = mModel->Data->exec_fan_service;
        parts.SetActive(GameMode::isMainCareer());
        parts.mNameTxt->SetText(T("town_top_fan_lbl"));
        parts.mButton->onClick = bind(this, [this] { With<FanService::Builder>(mModel)->ChangeScene(); });
        parts.mConfetti->SetActive(false);
        parts.mComboSign->SetActive(false);
        parts.mBalloon->SetActive(bool(running));
        const String onlyTheTime;  // without words around it
        if (mModel->IsFanServiceCompleted()) parts.mTimer->SetText(T("town_top_fan_gift"));
        else if (running) parts.mTimer->StartTimer(int64_t(running->end_tm), onlyTheTime, T("town_top_fan_gift"));
    }

    void ShowBuilding(Type type, int tileId) {
        LoadAsync(building(type), KindOf(type).building(tileId));
        if (type == Type::Stadium) LoadAsync(*mView->mMap, AbName::Town::Bg(tileId));
    }

    void Celebrate(Type type) {
        BtnParts& parts = site(type);
        parts.mTimer->SetText(T("town_top_build_finished"));
        parts.mConfetti->SetActive(true);

        constexpr Vec3 kGone = {0, 0, 1}, kFull = {1, 1, 1};
        constexpr float kLength = .4f, kDelay = .3f;
        TweenScale::Get(*parts.mBalloon.node(), "finish", kGone, kFull).FromTo(kGone, kFull, kLength, kDelay);
    }

    // The buildings stretch in turn, to show that they can be tapped.
    Routine PlayTweenAll() {
        constexpr Vec3 kAtRest = {1, 1, 1}, kStretched = {1, 1.05f, 1};
        constexpr float kHalf = .25f;
        co_await seconds(1);
        for (int turn = 0;; ++turn) {
            auto& tween = TweenScale::Get(building(Type(turn % 2)).node(), "Idle", kAtRest, kStretched);
            tween.To(kStretched, kHalf);
            co_await seconds(kHalf);
            tween.To(kAtRest, kHalf);
            co_await seconds(kHalf + kTweenIntervalSec);
        }
    }

    void Enter(Type type) {
        Facility facility = mModel->Get(type);

        // Tells the server that the user looks at the finished building. Create() sends the call, and nobody waits for the reply.
        if (facility.isCompleted) ByMode<Api::TownTileDispFlgRequest>::Create(facility.tile->uniq_id);

        if (type == Type::Stadium) {
            mModel->Data->finish_stadium_flg = 0;  // the user has seen it
            With<Stadium::Builder>(mModel)->ChangeScene();
        } else {
            mModel->Data->finish_clubhouse_flg = 0;  // the user has seen it
            With<ClubHouse::Builder>(mModel)->ChangeScene();
        }
    }

    Ref<TownModel> mModel;
};

// ---- Looks

// clang-format off
//                                 middle       picture     depth  touch       touchOffset
constexpr Plot kStadiumPlot    = {{0, 155},    {720, 560}, 190,   {520, 298}, {0, 56}};
constexpr Plot kClubHousePlot  = {{0, -190},   {520, 440}, 135,   {310, 270}, {-35, 20}};
constexpr Plot kFanServicePlot = {{195, -40},  {300, 260}, 85,    {190, 170}, {22, 17}};
// clang-format on

// The picture's pivot lies on the middle of the plot, so that the building stretches up from there.
Node& place(Node& picture, const Plot& plot) {
    dock(picture, {.5f, .5f}, {}, plot.picture).SetPivot({.5f, plot.depth / plot.picture.y});
    picture.SetAnchoredPosition(plot.middle);
    return picture;
}

void BtnParts::Dress() {
    constexpr float kAround = 40;  // how far the confetti flies beyond what can be tapped
    mConfetti.node()->Fill(-kAround);
    mButton.node()->Fill();
    mButton.node()->GetComponent<Image>()->SetColor(kNothing);
    mButton.node()->GetComponent<Image>()->SetShape({});

    Node& signs = dock(row(*mSigns.node()), {.5f, 0}, {0, -64});
    Node& name = plate(box(signs), kPlate, 26);
    put(row(name, {.x = 24, .y = 8}), mNameTxt);
    say(mNameTxt, 28);

    put(signs, mComboSign);
    Node& combo = plate(*mComboSign.node(), kBoost, 20);
    put(row(combo, {.x = 14, .y = 6}), mComboTxt);
    say(mComboTxt, 22);

    Node& balloon = plate(*mBalloon.node(), kGold, 26);
    dock(balloon, {.5f, .72f});
    put(row(balloon, {.x = 24, .y = 8}), mTimer);
    say(mTimer, 28, kInk);
}

void View::Dress() {
    veil(node());
    Node& map = pin(*mMap.node(), {.5f, .5f}, kMapSize);
    mMap->SetShape({.fill = kGrass});

    // In a wide window the roads go on beside the map, in its mirror image.
    for (int side : {0, 1}) {
        float middle = side ? 1.5f : -.5f;  // counted in widths of the map, from its left edge
        pin(*mOutskirts[side].node(), {middle, .5f}, kMapSize).SetParent(&map);
        mOutskirts[side]->SetShape({.fill = kNothing});
        mOutskirts[side]->SetUvRect({1, 0, -1, 1});  // from right to left
    }

    // From back to front: what stands lower on the map hides what is behind it.
    put(map, mBuildings[0], mFanServiceImg, mBuildings[1], mWeather, mStadium, mClubHouse, mFanService);

    place(*mBuildings[0].node(), kStadiumPlot);
    place(*mBuildings[1].node(), kClubHousePlot);
    place(*mFanServiceImg.node(), kFanServicePlot);
    for (RawImage* picture : {mBuildings[0].get(), mBuildings[1].get(), mFanServiceImg.get()})
        picture->SetShape({.fill = kNothing});
    mWeather.node()->Fill();

    mStadium->Cover(kStadiumPlot);
    mClubHouse->Cover(kClubHousePlot);
    mFanService->Cover(kFanServicePlot);

    // What stands above or below a building can be tapped like the building itself.
    for (BtnParts* parts : {mStadium.get(), mClubHouse.get(), mFanService.get()}) {
        Node& button = *parts->mButton.node();
        put(button, parts->mSigns, parts->mBalloon);
        for (Node* part : {parts->mSigns.node(), parts->mBalloon.node()})
            part->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
        for (auto* ground : button.GetComponentsInChildren<Image>(Node::kWithInactive)) ground->SetCatchesRays(true);
    }

    dock(*mFanService->mSigns.node(), {.5f, 0}, {20, -24});
    dock(*mFanService->mBalloon.node(), {.5f, 1}, {0, 60});  // above the tents, which it would hide
    say(mFanService->mNameTxt, 22);
    dock(*mStadium->mSigns.node(), {.5f, 1}, {0, 66});  // below it stands the clubhouse

    Node& screen = page(node());
    Node& corner = row(box(screen), {}, 0, kLeft);
    Node& supporters = plate(box(corner), kPlate, 28);
    put(row(supporters, {.x = 24, .y = 8}, 16), mSupporterTitle, mSupporterTxt);
    say(mSupporterTitle, 24, kSoft);
    say(mSupporterTxt, 32, kGold);
}

SCREEN("Prefabs/Town/town_top", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::TownTop
