// What a team is worth: its radar, a sentence on it, and what its club adds.
#include "api/Club.h"
#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/BaseData.h"
#include "model/ext/Banners.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Organization.h"
#include "model/squad/OrganizationModel.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/TeamInfos.h"

#include <algorithm>

namespace Palvo::Scenes::Organization::Evaluation {

using namespace HttpRequest;

// ---- In words: the team, its best player, and in which position it is weakest

String CommentOn(const Ref<SSvTeamDeckData>& deck) {
    auto starters = deck->player_detail_list.where([](auto& card) { return ExtIsField_PosIdx(card); });
    if (starters.empty()) return "";

    // Of several with the same grade, the one with the lowest number of a position is taken.
    auto better = [](auto& one, auto& other) {
        return one->pl_gr != other->pl_gr ? one->pl_gr > other->pl_gr : one->pd_id < other->pd_id;
    };
    auto worse = [](auto& one, auto& other) {
        return one->pl_gr != other->pl_gr ? one->pl_gr < other->pl_gr : one->pd_id < other->pd_id;
    };
    // Both orders begin with the player who is looked for, so that min_element finds him.
    auto best = *std::min_element(starters.begin(), starters.end(), better);
    auto worst = *std::min_element(starters.begin(), starters.end(), worse);

    int sum = 0;
    for (auto& card : starters) sum += card->pl_gr;
    auto team = BaseData::TeamCommentTeam().get(sum / starters.size());
    auto player = BaseData::TeamCommentPlayer().get(best->pl_gr);
    constexpr int kOnWeakest = 0;  // the row that is about the weakest position, and not about a grade
    auto weakness = BaseData::TeamCommentPlayer().get(kOnWeakest);

    // The best player is praised for his own position. The weakest one shows where the team is weak: in the position he plays in.
    auto formation = ExtGetFormationBase(deck, kStarters);  // as it is with eleven players
    int place = ExtPosIdx2PosDetailId(worst->pos_idx, formation);

    String comment = team ? team->comment : String("");
    if (player) comment = comment + "\n" + Format::text(player->comment, best->name, GetPosDetailName(best->pd_id));
    // The position of the best player isn't called the weakest.
    if (weakness && place != best->pd_id) comment = comment + "\n" + Format::text(weakness->comment, GetPosDetailName(place));
    return comment.trim();
}

namespace {

struct AbilityCell : Component {
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mNameTxt);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("evaluation_title"));
    ELEMENT(EvalRader, mEvalRader, top);
    ELEMENT(Label, mEvalCommentTxt, top);
    ELEMENT(Label, mAssistantBuffTxt, text("organization_top_assistant_buff_note"), top);
    ELEMENT(Node, mFComboObj, top);
    ELEMENT(Label, mFComboTtlTxt, text("formation_formation_combo"), in(mFComboObj));
    ELEMENT(FormationCombo::FormationComboIcon, mFComboIcon, in(mFComboObj));
    ELEMENT(Palvo::Common::UI::Icon, mNoComboGo, in(mFComboObj));
    ELEMENT(Label, mFComboNameTxt, in(mFComboObj));
    ELEMENT(Node, mBanderiaSection);
    ELEMENT(Label, mBanderiaTitleTxt, text("pvp_match_top_club_buff_title"), in(mBanderiaSection));
    ELEMENT(List<AbilityCell>, mCells, in(mBanderiaSection), columns(2));
    ELEMENT(Label, mBunosTotalPrefixTxt, text("pvp_match_top_club_buff_value_text"), in(mBanderiaSection));
    ELEMENT(Label, mBunosTotalValTxt, in(mBanderiaSection));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& flags = mBuilder->mEvalGraph.acBuffFlgs;
        mView->mEvalRader->SetupTeam(mBuilder->mEvalGraph, mBuilder->mGradeScore, mBuilder->mGraphType);
        mView->mEvalCommentTxt->SetText(mBuilder->mEvalComment);
        mView->mAssistantBuffTxt->SetActive(std::any_of(flags.begin(), flags.end(), [](bool flag) { return flag; }));

        auto combo = ExtGetFormationComboBase(mBuilder->mFormaitonComboID);
        mView->mFComboIcon->UpdateContents(combo);
        mView->mFComboIcon->mOnClick = {};  // elsewhere, a tap on it opens the combo's details
        constexpr int kNoFormation = 0;
        mView->mNoComboGo->Load(AbName::Icon::ComboFormation(kNoFormation));
        mView->mNoComboGo->SetEnableDraw(false);  // pale
        mView->mNoComboGo->SetActive(!combo);
        mView->mFComboNameTxt->SetText(combo ? combo->name : T("organization_top_formation_combo_not_triggered"));

        ShowClubBuff();
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    void ShowClubBuff() {
        auto& buff = mBuilder->mClubBuff;
        constexpr bool kEachOnce = true;

        // Whoever opens this window gives the players, or only the bonus of their club, or neither.
        auto abilities = mBuilder->mPlayersList ? ExtExtractBanderiaBases(mBuilder->mPlayersList, kEachOnce)
                         : buff                 ? ExtExtractBanderiaBases(buff->ability_list, kEachOnce)
                                                : Array<AbilityRow>();
        mView->mBanderiaSection->SetActive(!abilities.empty());
        mView->mCells.Show(abilities, unbound([](AbilityCell& cell, HttpRequest::Common::SSvPlayerAbilityBase& ability) {
            bool isOfCountry = ability.country > 0;
            cell.mEmblem->SetInfo(isOfCountry ? ability.country : FeatureImage(ability.ability_id), isOfCountry);
            cell.mNameTxt->SetText(ability.name);
        }));
        mView->mBunosTotalValTxt->SetText(Format::number(int64_t(buff ? buff->val : 0)));
    }
};

SCREEN("Prefabs/Organization/win_team_evaluation")

}  // namespace
}  // namespace Palvo::Scenes::Organization::Evaluation

namespace Palvo::Scenes::Organization {

// `graphType` is the scale of the radar, an EvalRader::GraphType.
void OpenEvaluation(const Ref<HttpRequest::SSvTeamDeckData>& deck, const Array<Ref<HttpRequest::SSvPlayerDetail>>& players,
    const EvaluateGraph& graph, int gradeScore, int graphType) {
    auto window = New<Evaluation::Builder>();
    window->mEvalGraph = graph;
    window->mGradeScore = gradeScore;
    window->mGraphType = graphType;
    window->mEvalComment = Evaluation::CommentOn(deck);
    window->mFormaitonComboID = deck->formation_combo_id;
    window->mPlayersList = players;
    window->mClubBuff = deck->club_buff;
    window->AddScene();
}

void OpenEvaluation(const OrganizationModel& model, const EvaluateGraph& graph, int gradeScore, int graphType) {
    OpenEvaluation(model.ActiveDeck(), model.ShownCards(), graph, gradeScore, graphType);
}

}  // namespace Palvo::Scenes::Organization
