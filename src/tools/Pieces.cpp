// The smaller widgets: what players can do, prizes, tabs and lines. The buttons open those that need a page of their own.
#include "api/Championship.h"
#include "api/GameDef.h"
#include "api/Kit.h"
#include "api/MasterPlayer.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Team.h"
#include "chara3d/ClubEditChara.h"
#include "chara3d/Sim3DScene.h"
#include "model/BaseData.h"
#include "model/ClManagerData.h"
#include "model/UniformSetting.h"
#include "model/open/Dialog.h"
#include "scenes/home/Speech.h"
#include "shell/TwitterIcon.h"
#include "shell/scene/Screen.h"
#include "widgets/Banner.h"
#include "widgets/Emblem.h"
#include "widgets/MultiIconAbility.h"
#include "widgets/RadioBtn.h"
#include "widgets/SkillPanel.h"
#include "widgets/SmallControls.h"

using PALVO::Server::Define::GameDef;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes::Shared;
using Palvo::BaseData, Palvo::ClubEditChara, Palvo::PlayStyleBuffData, Palvo::UniformSetting;
namespace Scenes = Palvo::Scenes;

namespace {

struct Builder : Page<"pieces"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("widgets_title"));
    ELEMENT(RadioBtn, mTabs, top);
    ELEMENT(Scenes::HomeTop::Speech, mSpeech, top);
    ELEMENT(Scenes::HomeTop::SpeechMission_Progress, mMissions);
    ELEMENT(Scenes::AthleteDevSkillInheritance::SkillPanel, mPanel);
    // Six icons at .5 make three lines of two. ShowTraits() fills each of them through a different
    // call.
    ELEMENT(MultiIconAbility[6], mTraits, span(.5f));
    // Three divisions, three modes and the ticket are seven pieces at .14, together .98, so they
    // just fit on one line.
    ELEMENT(ArenaDivisionIcon[3], mDivisions, span(.14f));
    ELEMENT(ModeSpriteSelect[3], mModes, span(.14f));
    ELEMENT(TicketSmallIcon, mTicket, span(.14f));
    ELEMENT(DotLineLabel, mDotsTxt, span(1));
    ELEMENT(ResourceConfirmObj, mPriceTxt, span(.5f));
    ELEMENT(LimitBreakPart, mLimitBreak, span(.5f));
    ELEMENT(Banner, mNews, span(.6f));
    ELEMENT(Palvo::Base::Sim3D::Sim3DScene, mDoll, span(.4f), tall(240));
    ELEMENT(TwitterIcon, mShareBtn);
    ELEMENT(ButtonWithTicket, mNoticeBtn);
};

// Show() fills what needs no answer at once. The skill panel and the notice button wait for the
// list of players, and the doll for its assets, so the page is usable before these arrive.
class Scene : public Screen<Builder, View> {
    void Show() override {
        using Resource = Scenes::Dialog::Resource;
        mView->mTabs->SetBtnsWithIcon({Resource::Coin, Resource::CP, Resource::MedalGold}, [](int) {});
        constexpr int kLockedTab = 2;
        mView->mTabs->SetLock(kLockedTab, T("controls_why"));

        ShowTraits();
        ShowPictures();

        mView->mDotsTxt->Set(T("looks_exp"), "1,250");
        mView->mPriceTxt->Set(ResourceConfirmObj::Coin, 12000);

        // With 2 of 5 breaks done and a further one allowed, the widget shows reached and open
        // steps at the same time.
        constexpr int kBreaks = 2, kMostBreaks = 5;
        constexpr bool kCanBreak = true;
        mView->mLimitBreak->SetLb(kBreaks, kMostBreaks, kCanBreak);
        ShowMissions();

        mView->mShareBtn->Init({.mDefaultMessage = T("widgets_title")});
        mView->mNoticeBtn->SetTicket(T("controls_badge"), "3");

        AddIndependentJob(Team::TeamPlayerListRequest::Create(), [this](auto reply) {
            // Index 9 is the tenth player, so the reply has to hold at least ten.
            auto player = reply->player_detail_list[9];  // just one of them
            mView->mPanel->SetPlayer(player);
            // The lambda keeps its own reference to the player and uses nothing of the scene, so
            // it can be unbound. Until the reply comes, the button has its badge but nothing to
            // open.
            mView->mNoticeBtn->Open(unbound([player] { OpenNotice(*player); }));
        });

        // Creating the scene and colouring the shirt belong in the callback because both need the
        // loaded model. The colour comes second, when there is a shirt in the scene to take it.
        mDoll->LoadAb(UniformSetting::Home(), bind(this, [this] {
            constexpr int kFirstOfThree = 1;  // a shirt has three colours
            constexpr int kNewColor = 5;
            mDoll->Create3DScene(*mView->mDoll);
            mDoll->SetPartColor(ClubEditChara::Shirts, kFirstOfThree, kNewColor);
        }));
    }

    void ShowTraits() {
        auto& slots = mView->mTraits;
        // Takes the first row of each table, whatever its id, so both tables must have at least
        // one.
        int skill = (*BaseData::PlayerSkill().begin()).id;
        int ability = (*BaseData::PlayerAbility().begin()).id;
        int abilityOfCaptain = ability;
        // The loop doesn't stop at a match, so the last captain's ability wins. If there is none,
        // the ordinary one from above stays.
        for (auto& [id, row] : BaseData::PlayerAbility())
            if (row->view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN) abilityOfCaptain = id;

        slots[0]->Setup({.mType = MultiIconAbility::IconType::Skill, .mID = skill, .mLv = 2, .mLvMax = 5});
        slots[0]->SetCanUnlock(true);
        slots[1]->Set(PlayStyleBuffData{.mType = 3, .mValue = 5, .mRank = 4, .mLv = 1, .mLvMax = 5});

        constexpr int kNeededAwakenings = 2, kNoSkill = 0;
        slots[2]->Set(ability, kNeededAwakenings);
        slots[3]->SetManagerEvo({});                // a tap does nothing
        slots[4]->InheritanceSet(kNoSkill, [] {});  // offers to inherit one
        slots[5]->Set(abilityOfCaptain);
    }

    void ShowPictures() {
        // Built by hand because LoadWithBase() is to be shown with a division that brings its own
        // picture names, beside the one that gets just a number.
        auto division = New<SSvPvPCSDivisionInfo>();
        division->img_name = "icon_division05";
        division->base_img_name = "base_division00";

        // Two divisions by their numbers, and one that names its own pictures.
        mView->mDivisions[0]->LoadAsync(1);
        mView->mDivisions[1]->LoadWithBase(3);
        mView->mDivisions[2]->LoadWithBase(division);

        // Turns 0, 1 and 2 into the types of the three icons, so the loop relies on the enum
        // having these values.
        for (int i = 0; i < 3; ++i) mView->mModes[i]->Set(ModeSpriteSelect::Type(i));
        constexpr int kGachaTicket = 11010001;
        mView->mTicket->SetInfo(kGachaTicket);
        mView->mNews->Set("event_scout01.png");
    }

    void ShowMissions() {
        SSvMissionHomeProgress progress;
        progress.now = 3;
        progress.total = 10;

        // How many missions each prize asks for.
        for (int needed : {3, 7, 10}) {
            auto pickup = New<SSvMissionPickupPrize>();
            pickup->caption = Format::text("{0}", needed);
            // With 3 missions done, the prize for 3 is complete, as 3 <= 3, while those for 7 and
            // 10 are still open.
            pickup->flag_complete = needed <= progress.now;
            // A prize sits two levels deep, and each level is a reference that needs an object of
            // its own before its fields can be written.
            pickup->prize = New<SSvPrizeDialogCell>();
            pickup->prize->prize = New<SSvPrize>();
            pickup->prize->prize->type = GameDef::PRIZE_TYPE_COIN;
            // The amounts follow from the missions needed: 3000, 7000 and 10000 coins.
            pickup->prize->prize->num = needed * 1000;
            progress.pickup_list.add(pickup);
        }

        mView->mMissions->Set(progress);
        mView->mSpeech->Say(T("looks_note"));
    }

    static void OpenNotice(const SSvPlayerDetail& player) {
        auto window = New<Scenes::NoticeDialog::Builder>();
        window->mNoticeDialog = New<SSvNoticeDialog>();
        window->mDestLabel = T("looks_scout");
        auto info = New<SSvBanner3DInfo>();
        // The dialog and info refer to the same object, so the fields set below also reach the
        // dialog.
        window->mNoticeDialog->banner3d = info;
        info->banner3d_id = 1;
        info->pos_detail = player.pd_id;
        info->playstyle_id = player.ps_id;
        info->info_1 = player.name;
        info->info_4 = T("looks_event");
        info->uniform = New<SSvTeamEditDispUniform>();
        info->mdl_info = New<SSvModelInfo>();
        // Needs the object from the line above to write into. It takes over the fields that the
        // player and the model have in common, so they needn't be listed here.
        copySameFields(player, *info->mdl_info);
        // Comes last, when the window has all its data.
        window->AddScene();
    }

    // This is the character itself, while mView->mDoll is the area of the page in which it is
    // drawn. Show() joins the two with Create3DScene().
    Ref<ClubEditChara> mDoll = New<ClubEditChara>();
};

SCREEN("Tools/pieces", .top = Header::NoTop, .footer = false)

}  // namespace
