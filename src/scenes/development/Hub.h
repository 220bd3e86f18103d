#pragma once

#include "scenes/development/BasicInfoSection.h"
#include "shell/scene/Screen.h"
#include "widgets/ContextMenu.h"
#include "widgets/RadioBtn.h"

#include <span>

namespace Palvo::Base::Drama {
class Director;
}
namespace Palvo::HttpRequest::Grow {
struct TeamPlayerGrowMenuRequest;
struct TeamPlayerGrowMenuResponse;
}  // namespace Palvo::HttpRequest::Grow

// The development hub: all about one player, and every way to make him better.
namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

struct View : DaskExtensions::ViewBase {
    ELEMENT(BasicInfoSection, mBasicInfo, top);
    ELEMENT(Shared::RadioBtn, mTab, top);

    ELEMENT(ExcelSection, mExcelSection);
    ELEMENT(TabPlayStyle, mTabPlayStyle);
    ELEMENT(AbilitySection, mAbilities);
    ELEMENT(TabStatus, mTabStatus);
    ELEMENT(TabStudyAbroad, mTabStudyAbroad);
    ELEMENT(TabStats, mTabStats);
    ELEMENT(TabWear, mTabWear);
    ELEMENT(Shared::ContextMenu, mContextMenu);

    ELEMENT(Button, mMultiEnhanceBtn, text("rely_name"), filled);
    ELEMENT(Button, mMultiEnhanceCustomBtn, text("custom_rely_name"));
    ELEMENT(Button, mOkBtn);  // is shown where the screen has no way back

    // Bits, in the order of sections().
    enum Section { Growth = 1, PlayStyle = 2, Abilities = 4, Status = 8, StudyAbroad = 16, Stats = 32, Wear = 64 };
    std::array<TabContents*, 7> sections() const {
        return {mExcelSection, mTabPlayStyle, mAbilities, mTabStatus, mTabStudyAbroad, mTabStats, mTabWear};
    }
};

class Scene : public Screen<Builder, View> {
protected:
    struct Tab {
        const char* label;
        int sections;  // a bit for each View::Section that it shows
    };
    // OlderHub.cpp overrides these: its screen has other tabs, and other ways to grow.
    virtual std::span<const Tab> Tabs() const;
    virtual bool IsTabOpen(const Tab& tab) const;
    virtual void TakeGuides(const HttpRequest::Grow::TeamPlayerGrowMenuResponse& menu);
    virtual ShowBuilder Offers();  // what the sections show, and what their buttons do
    virtual Routine ADev_OnLimitBreakClicked();
    virtual Routine ADev_OnStudyAbroadClicked();

    void Load() override;
    void Show() override;
    Routine CheckDirties();  // sends the lock if the user has changed it
    Routine OpenPage(Ref<Open::Builder> page);
    Ref<AthleteDevBuilder> DevBuilder() const;  // the builder; none where the player can't be made better, but only be looked at
    AthleteDevModel& Model() const;

private:
    // Hub.cpp
    void Options(Palvo::Scene::ScreenSettings& settings) override;
    void OnResumeScene() override;
    void OnBack2PreviousScene() override;
    Ref<HttpRequest::Grow::TeamPlayerGrowMenuRequest> MenuRequest(int64_t uniqId, bool needsPlayer) const;
    void TakeMenu(const Ref<HttpRequest::Grow::TeamPlayerGrowMenuResponse>& menu);
    Ref<Palvo::Base::Sim3D::MdlSetting> Figure() const;
    void LoadChara();
    void GiveUp();
    void SetData();
    void Refresh();
    void ShowTabs(const ShowBuilder& shown);
    void SelectTab(int tab);
    bool CanSwitch() const;
    Routine Switch(int direction);
    void OnLockBtnClicked();
    void OnClick3dView();
    void ADev_OnStatusDetailClicked();
    Routine Leave();
    Routine StartGuide();
    Routine ShowGuideHighlight(Handle<Palvo::Base::Drama::Director> director, int id);

    // HubActions.cpp
    void OfferGrowth(ShowBuilder& shown);
    Routine OpenWindow(Ref<Open::Builder> window);
    void ADev_OnAwakingClicked();
    void ADev_OnEvolveClicked();
    void ADev_OnRelyBtnClicked(bool isCustom);
    void ADev_OnSkillUnlockClicked(const AthleteDevSkillLearning::Lesson& lesson);
    Routine ADev_OnSkillInheritClicked(int index);
    Routine ADev_OnManagerEvolveClicked();
    void ShowManagerEvolution(bool skipsAnimation = false);
    Routine EvolveManager();
    void ManagerEvolutionAnimEnd();
    Routine OnNicknameLearnBtnClicked(bool learns);
    Routine CollectNickname();
    Routine Reload();
    void ADev_OnWearAllRemoveClicked();
    void EquipWear(int part);
    void ImproveWear(int part);

    // HubEntries.cpp: special entries, where the hub is a step of something else, such as the end of a star challenge
    void Request_StarChanllengeFinal();
    void BeginSpecialEntry();
    void OnOkBtnClicked();
    void OnTutorialQuestionOkBtnClicked();
    void OpenSkillObtainDialogIfExist();
    void ShowCapacityOverDialog();
    void SellPlayers();
    Routine Discard();
    enum class Trainee { Stays, IsDiscarded };
    Routine RequestEndStarChanllenge(Trainee trainee);
    void MGFace_OpenRorizIrodiSaveConferenceDialog();  // asks whether the player made from a photo is kept
};

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
