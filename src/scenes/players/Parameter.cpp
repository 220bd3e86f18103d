// All parameters of a player, and what each of them is made of.
#include "model/open/Players.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "engine/ui/Table.h"
#include "model/ext/Assistant.h"
#include "model/ext/Cards.h"
#include "model/ext/Evaluation.h"
#include "model/ext/ParamTexts.h"
#include "shell/scene/Screen.h"
#include "ui/Moves.h"
#include "widgets/EvalRader.h"

namespace Palvo::Scenes::PlayerDetail::Parameter {
namespace {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

constexpr int kColumns = 4;
// In place of a kind of bonus:
constexpr int kBase = 0;    // the value itself
constexpr int kEmpty = -1;  // nothing, since the page needs no more columns

// A page has these kinds of bonuses beside the value itself.
constexpr struct {
    int bonus[kColumns];
    const char* titles[kColumns];
} kPages[] = {
    {{kBase, GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYSTYLE, GameDef::PLAYER_PARAM_BONUS_TYPE_LIMIT_BREAK_RESULT,
         GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT},
        {"param_window_header_0", "param_window_header_1", "param_window_header_2", "param_window_header_3"}},
    {{kBase, GameDef::PLAYER_PARAM_BONUS_TYPE_WEAR, GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH, kEmpty},
        {"param_window_header_0", "param_window_header_4", "param_window_header_5", nullptr}},
};

// Parameters come in six groups, by their rough types.
constexpr struct {
    int rough;
    const char* title;
} kSections[] = {
    {GameDef::PLAYER_PARAM_ROUGH_TYPE_OFFENSE, "param_window_section_0"},
    {GameDef::PLAYER_PARAM_ROUGH_TYPE_DEFENSE, "param_window_section_1"},
    {GameDef::PLAYER_PARAM_ROUGH_TYPE_TECHNIQUE, "param_window_section_2"},
    {GameDef::PLAYER_PARAM_ROUGH_TYPE_MENTAL, "param_window_section_3"},
    {GameDef::PLAYER_PARAM_ROUGH_TYPE_STAMINA, "param_window_section_4"},
    {GameDef::PLAYER_PARAM_ROUGH_TYPE_PHYSICAL, "param_window_section_5"},
};

// A section, or a parameter in it.
struct Entry {
    String title;
    int value = 0;  // of a section
    Ref<SSvParamater> param = {};
};

struct Line : Component, OwnLook {
    enum Kind { Headings, Section, Parameter };

    ELEMENT(Label, mNameTxt);
    ELEMENT(Label[kColumns], mValues);

    void Show(Kind kind, const String& name);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("param_window_title"));
    ELEMENT(Organization::EvalRader, mEvalRader, top);
    ELEMENT(Line[std::size(kPages)], mHeaders, top);
    ELEMENT(List<Line>, mParamLines, tall(520));
    ELEMENT(Button, mPageBtn);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

// Each bonus is rounded up by itself.
int ValueOf(const SSvParamater& param, int bonus) {
    constexpr float kWhole = 1;  // all of a bonus, however well he fits his position
    if (bonus == kBase) return ExtCalcParamVal(param.init_m1000(), kWhole);
    int sum = 0;
    for (auto& buff : param.buffs)
        if (buff->buff_type() == bonus) sum += ExtCalcParamVal(buff->buff_value_m1000(), kWhole);
    return sum;
}

// Whether a parameter belongs to this group. In the defence, a keeper has parameters of his own.
bool BelongsTo(int rough, int type, bool isKeeper) {
    bool isOfKeepers = type >= GameDef::PLAYER_PARAM_TYPE_SAVING && type <= GameDef::PLAYER_PARAM_TYPE_SMOTHER;
    if (GetParamRoughType(type) != rough) return false;
    return rough != GameDef::PLAYER_PARAM_ROUGH_TYPE_DEFENSE || isOfKeepers == isKeeper;
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mEvalRader->SetupPlayer(mBuilder->mDetail);
        mView->mPageBtn->onClick = bind(this, [this] {
            mPage = 1 - mPage;
            ShowPage();
        });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        engine::kit::asTable(*mView->mParamLines);
        ShowHeadings();
        AddSections();
        ShowPage();
    }

    void ShowHeadings() {
        for (size_t page = 0; page < std::size(kPages); ++page) {
            Line& header = *mView->mHeaders[int(page)];
            header.Show(Line::Headings, T("param_window_name"));
            for (int i = 0; i < kColumns; ++i) {
                const char* title = kPages[page].titles[i];
                header.mValues[i]->SetText(title ? T(title) : "");
            }
        }
    }

    void AddSections() {
        auto& player = *mBuilder->mDetail;
        // Where he stands in the line-up counts before his own position.
        bool isKeeper = player.pos_id > 0 ? player.pos_id == GameDef::POS_ID_GK : player.pd_id == GameDef::POS_DETAIL_GK;
        auto values = player_evaluation(mBuilder->mDetail).ToArray();
        for (auto& [rough, title] : kSections) {
            mEntries.add({.title = T(title), .value = values[rough - 1]});  // the types begin with 1
            for (auto& param : player.pms)
                if (BelongsTo(rough, param->pm_type, isKeeper))
                    mEntries.add({.title = GetParamNameFromType(param->pm_type), .param = param});
        }
    }

    void ShowPage() {
        for (int i = 0; i < int(std::size(kPages)); ++i) DaskExtensions::FadeInOrOut(*mView->mHeaders[i].node(), i == mPage);
        mView->mPageBtn->SetText(T(mPage == 0 ? "param_window_next" : "param_window_prev"));
        mView->mParamLines.Show(mEntries, bind(this, &Scene::Fill));
    }

    void Fill(Line& line, Entry& entry) {
        line.Show(entry.param ? Line::Parameter : Line::Section, entry.title);
        for (int i = 0; i < kColumns; ++i) {
            int bonus = kPages[mPage].bonus[i];
            // A section has one value only, which stands in the first column.
            bool isEmpty = entry.param ? bonus == kEmpty : i > 0;
            int value = 0;
            if (!isEmpty) value = entry.param ? ValueOf(*entry.param, bonus) : entry.value;

            line.mValues[i]->SetText(isEmpty ? String("") : String(Format::number(int64_t(value))));
            if (entry.param) line.mValues[i]->SetColor(value ? palette::kInk : palette::kOff);
        }
    }

    Array<Entry> mEntries = Array<Entry>(0);
    int mPage = 0;
};

// ---- Looks

void Line::Show(Kind kind, const String& name) {
    constexpr Color kGrounds[] = {palette::kNothing, palette::kDusk, palette::kNothing};
    constexpr Color kWords[] = {palette::kFaint, palette::kWhite, palette::kInk};
    node().GetComponent<Image>()->SetColor(kGrounds[kind]);
    mNameTxt->SetColor(kWords[kind]);
    for (auto& value : mValues) value->SetColor(kWords[kind]);
    mNameTxt->SetText(name);
}

void Line::Dress() {
    using namespace engine::kit;
    constexpr float kValue = 92;
    tableRow(node(), {{.element = mNameTxt, .align = kLeft}, {mValues[0], kValue, kRight}, {mValues[1], kValue, kRight},
                         {mValues[2], kValue, kRight}, {mValues[3], kValue, kRight}});
}

SCREEN("Prefabs/AthleteDevelopment/win_status_details")

}  // namespace
}  // namespace Palvo::Scenes::PlayerDetail::Parameter
