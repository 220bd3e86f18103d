// One past season on four pages: results, awards, emblem and kit, and the team.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Deck.h"
#include "api/Player.h"
#include "api/TeamEdit.h"
#include "api/TeamInfo.h"
#include "chara3d/ClubEditChara.h"
#include "chara3d/Sim3DScene.h"
#include "model/ClManagerData.h"
#include "model/UniformSetting.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/open/GlobalMenu.h"
#include "model/squad/OrganizationCondition.h"
#include "scenes/globalmenu/ClubViews.h"
#include "scenes/organization/DeckInfo.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"
#include "ui/Words.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/pitch/Field.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubHistory::Detail {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::TeamInfo;
using Palvo::Base::Sim3D::Sim3DScene;

// Shows one past season on four pages that the user turns in a circle. One request brings the
// data, Show fills all the pages, and SetPage then only switches their parts on and off. The doll
// that wears the kit is loaded on its own: the end of its loading and every change of page both
// call ShowDoll, which checks mNowPage to see whether the doll belongs on the screen. kPages is
// the number of pages and not a page itself.
enum Page { kScore, kAwards, kLooks, kFormation, kPages };
// In the order of the server's types of award, which count from 1.
constexpr const char* kAwardTitles[] = {"ci_personal_info_mvp", "ci_personal_info_point_king", "ci_personal_info_assist_king"};

struct PersonalRecordCell : Component {
    ELEMENT(Label, mTitle, heading, span(.5f));
    ELEMENT(Label, mAwardTtl, text("ci_personal_info_award_title"), note, span(.25f));
    ELEMENT(Image, mAwardImage, icon("trophy"), span(.25f), tall(48));
    ELEMENT(Label, mNoAwardText, text("ci_personal_info_no_award"), span(.25f));
    ELEMENT(Label, mNameTtl, text("ci_personal_info_name_title"), note, span(.46f));
    ELEMENT(Label, mAveTtl, text("ci_personal_info_ave_title"), note, span(.18f));
    ELEMENT(Label, mGoalTtl, text("ci_personal_info_goal_title"), note, span(.18f));
    ELEMENT(Label, mAssistTtl, text("ci_personal_info_assist_title"), note, span(.18f));
    ELEMENT(Shared::IconPos, mIconPos, span(.12f));
    ELEMENT(Label, mNameVal, span(.34f));
    ELEMENT(Label, mAveVal, span(.18f));
    ELEMENT(Label, mGoalVal, span(.18f));
    ELEMENT(Label, mAssistVal, span(.18f));

    // Also makes the cell visible, since ShowAwards hides all cells first. The award must have
    // stats: they are read here without a check.
    void PopulateData(const SSvTeamInfoPlayerAward& award, const String& title) {
        auto& stats = *award.stats;
        SetActive(true);
        mTitle->SetText(title);
        mNameVal->SetText(stats.player_name);
        mIconPos->SetPosDetail(stats.pos_id);
        // The server sends the score times ten: 73 becomes 7.3. Without the float, the division
        // would drop the tenths and give 7.
        mAveVal->SetText(Format::text("{0}", float(stats.t_score_x10) / 10));
        mGoalVal->SetText(Format::text("{0}", stats.goal_num));
        mAssistVal->SetText(Format::text("{0}", stats.assist_num));
        // Either the trophy or the words for no award are shown, never both. The player's numbers
        // appear in both cases.
        mAwardImage->SetActive(award.is_getted_award == 1);
        mNoAwardText->SetActive(award.is_getted_award != 1);
    }
};

struct HistoryEmblemNUniform : Component {
    ELEMENT(Label, mEmblemTtl, text("club_edit_emblem_edit_label"), span(.4f));
    ELEMENT(Label, mUniformTtl, text("club_edit_uniform_edit_label"), span(.6f));
    ELEMENT(Shared::Emblem, mEmblemPI, span(.4f), tall(240));
    ELEMENT(Sim3DScene, m3dModelViewport, span(.6f), tall(680));
};

// The page of results comes from ScoreView and is switched by ShowScore; the parts of the other
// pages are added here.
struct View : ScoreView {
    ELEMENT(Label, mYear, heading);
    ELEMENT(Button, mBackBtnPi, say(""), icon("chevron-left"), top, span(.12f));
    ELEMENT(Shared::CursorSet, mCursor, top, span(.72f));
    ELEMENT(Button, mNextBtnPi, say(""), icon("chevron-right"), top, span(.12f));
    ELEMENT(ClubNameLine, mClubName, top);
    ELEMENT(Node, mPersonalRecordPage, top);
    // They lie inside the page, so SetPage shows or hides them together, while ShowAwards decides
    // for each cell whether it has anything to show. Their order is that of kAwardTitles.
    ELEMENT(PersonalRecordCell[3], mAwardCells, in(mPersonalRecordPage));
    ELEMENT(HistoryEmblemNUniform, mEmblemNUniform, top);
    ELEMENT(Organization::DeckInfo, mDeckInfo);
    ELEMENT(Organization::Field, mField, tall(650));
    ELEMENT(Button, mSwitchPi, text("organization_top_switch_btn"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<TeamInfoHistoryDetailRequest>::Create(mBuilder->mYear), [this](auto reply) { mHistoryDetail = reply; });
    }

    void Show() override {
        auto& season = *mHistoryDetail;
        mView->mYear->SetText(T("ci_club_history_year", LanguageExtentions::ConvertNumberToOrderFormat(season.year)));
        mView->mClubName->Show(season.team_name);
        mView->PopulateData({.league = season.league_result, .emblemId = season.emblem_id}, season.cup_result_list);
        ShowAwards(season);
        ShowLooks(season);
        ShowFormation(season);
        // SetPage moves the cursor, so the cursor has to be created before the call at the end.
        mView->mCursor->CreateCursor(kPages);
        mView->mNextBtnPi->onClick = bind(this, [this] { Turn(1); });
        mView->mBackBtnPi->onClick = bind(this, [this] { Turn(-1); });
        SetPage(kScore);
    }

    void ShowAwards(const TeamInfoHistoryDetailResponse& season) {
        // An award that the reply doesn't contain thus leaves no empty cell behind.
        for (auto& cell : mView->mAwardCells) cell->SetActive(false);
        for (auto& award : season.player_award_list) {
            // Type 1 goes to cell 0 and type 3 to cell 2. Type 0 would give -1 and type 4 would
            // give 3, both outside the cells, so the check below passes over them. If a type comes
            // twice, the later one is shown.
            int index = award->award_type - 1;
            if (award->stats && index >= 0 && index < mView->mAwardCells.size())
                mView->mAwardCells[index]->PopulateData(*award, T(kAwardTitles[index]));
        }
    }

    void ShowLooks(const TeamInfoHistoryDetailResponse& season) {
        mView->mEmblemNUniform->mEmblemPI->SetInfo(season.emblem_id);
        // The user may have opened the doll's page before it has loaded.
        mChara->LoadAb(UniformSetting::Home(season.uniform_set_id, season.uni_home), bind(this, &Scene::ShowDoll));
        mChara->Create3DScene(*mView->mEmblemNUniform->m3dModelViewport);
    }

    void ShowFormation(const TeamInfoHistoryDetailResponse& season) {
        // Must come before SetEnemy gives the field its players, or their links could be judged by
        // a condition set earlier.
        OrganizationCondition::Set(season.condition_list);  // mField asks it how well two players go together
        mView->mField->mIconLongPress = [] {};              // these players may have left since
        // These two names only make the calls below readable. Both are passed negated, so the
        // field is asked for no flames and no bench.
        constexpr bool kHasFlames = true;
        constexpr bool kHasBench = true;
        mView->mField->InitEffect(!kHasFlames);
        mView->mField->SetTacticsId(season.tactics_id);
        mView->mField->SetEnemy(season.player_detail_list, season.pos_list, !kHasBench);  // shows the own team, as it was
        // The reply mostly holds ids; the lookups turn them into the records that DeckInfo is
        // given. The manager and the assistant are each built from their own pair of ids.
        mView->mDeckInfo->Show({.graph = team_evaluation(mHistoryDetail),
            .gradeScore = season.team_grade_score,
            .graphType = season.flag_graph_change,
            .manager = New<ClManagerData>(season.hc_id, season.hc_assistant),
            .assistant = New<ClManagerData>(season.ac_id, season.ac_assistant),
            .tactics = ExtGetTacticsBase(season.tactics_id),
            .formation = ExtGetFormationBase(season.formation_id, kStarters),
            .combo = ExtGetFormationComboBase(season.formation_combo_id),
            .comboLv = season.formation_combo_lv});
        mView->mSwitchPi->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
    }

    void Turn(int step) {
        // Comes first, while the old page is still on the screen; after SetPage it would be gone.
        DaskExtensions::DissolveScreen();
        // Adding kPages keeps the sum from going negative, since -1 % 4 is -1 in C++. Back from
        // page 0 gives (0 + 4 - 1) % 4 = 3, and on from page 3 gives (3 + 4 + 1) % 4 = 0.
        SetPage((mNowPage + kPages + step) % kPages);  // the first page follows the last one
    }

    void SetPage(int page) {
        // Set before ShowDoll is called below, which reads it.
        mNowPage = page;
        mView->mCursor->SetCursor(page);
        mView->ShowScore(page == kScore);
        // The name of the club stays on every page but the one with the team.
        mView->mClubName->SetActive(page != kFormation);
        mView->mPersonalRecordPage->SetActive(page == kAwards);
        mView->mEmblemNUniform->SetActive(page == kLooks);
        for (Node* part : {mView->mDeckInfo.node(), mView->mField.node(), mView->mSwitchPi.node()})
            part->SetActive(page == kFormation);
        ShowDoll();
    }

    // Called from SetPage and at the end of loading, in either order, so it goes by the present
    // page alone. The doll fades in each time its page is shown, and is switched off on the
    // others.
    void ShowDoll() {
        bool isOnPage = mNowPage == kLooks;
        mChara->SetActive(isOnPage);
        if (isOnPage) mChara->AttachTweenAlphaModel().Play();
    }

    Ref<TeamInfoHistoryDetailResponse> mHistoryDetail;
    // Made together with the scene, so ShowDoll can use it even before the model has loaded.
    Ref<ClubEditChara> mChara = New<ClubEditChara>();
    int mNowPage = kScore;
};

SCREEN("Prefabs/Home/ClubInfo/club_info_history", .top = Header::NoTop)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubHistory::Detail
