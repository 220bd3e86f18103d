// How the club has ended a competition. Stories open this window.
#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "api/Skit.h"
#include "api/ZIzavCommon.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/open/Match.h"
#include "shell/match/MatchUtil.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "widgets/Emblem.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::MatchConfirmResult {
namespace {

using PALVO::Server::Define::GameDef;
using Shared::Logo;
using namespace Shared::MatchUtil;

// For the columns of kRows. `rows` is the competition's table in the master data.
template <auto& rows>
String nameIn(int id) {
    // The table is a template argument, so each instantiation is a plain function whose address
    // fits the `name` column. An id that the table lacks gives a null row and thereby an empty
    // name.
    auto row = rows().get(id);
    return row ? row->name : String("");
}
template <auto& rows>
String emblemIn(int id) {
    // For an id without a row, SpImgName still gets called, with an empty name, so the null row is
    // never dereferenced.
    auto row = rows().get(id);
    return AbName::Icon::SpImgName(row ? row->emblem_name : String(""));
}
template <Shared::MatchUtil::Competition kind>
String cupResult(int result) {
    // Fixing the kind at compile time leaves a function of one int, which is what the `result`
    // column holds. GetLeagueResult stands in that column without such a wrapper.
    return GetCupResult(kind, result);
}
using enum Shared::MatchUtil::Competition;

// Show() walks the rows from the top and stops at the first whose range holds the category, so a
// new row must not overlap an earlier one, or it would not be reached for the shared categories.
struct Row {
    // Both ends belong to the range. A row for a single category therefore names it twice, as the
    // league and the cup do.
    int first, last;           // the categories of matches that it is for
    Logo::Type logo;           // seen if there is no `emblem`
    String (*name)(int id);    // of the competition
    // May be null, and Show() then draws the logo by its type. The `name` and `result` columns are
    // called without such a test, so every row must fill them.
    String (*emblem)(int id);  // the name of its picture
    // Not asked when the result is 0, as Show() uses an empty text then.
    String (*result)(int result);
};
// clang-format off
constexpr Row kRows[] = {
    {GameDef::MATCH_CATEGORY_SCHE_LEAGUE, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, Logo::League, nameIn<BaseData::MatchLeague>, emblemIn<BaseData::MatchLeague>, GetLeagueResult},
    {GameDef::MATCH_CATEGORY_SCHE_CUP, GameDef::MATCH_CATEGORY_SCHE_CUP, Logo::Cup, nameIn<BaseData::MatchCup>, emblemIn<BaseData::MatchCup>, cupResult<Cup>},
    {GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, GameDef::MATCH_CATEGORY_SP_NATIONAL_FINAL_CUP, Logo::SpNational, nameIn<BaseData::MatchSpNationalCup>, emblemIn<BaseData::MatchSpNationalCup>, cupResult<SpNational>},
    {GameDef::MATCH_CATEGORY_SP_CLUB_QUALIFY, GameDef::MATCH_CATEGORY_SP_CLUB_FINAL_CUP, Logo::SpClub, nameIn<BaseData::MatchSpClubCup>, nullptr, cupResult<SpClub>},
    {GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE, GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE, Logo::SpLoser, nameIn<BaseData::MatchSpLoserCup>, nullptr, GetLeagueResult},
    {GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, Logo::DEvazad, nameIn<BaseData::ZizavMatchLeague>, nullptr, GetLeagueResult},
    {GameDef::MATCH_CATEGORY_ZIZAV_ZEVAZA_QUALIFY, GameDef::MATCH_CATEGORY_ZIZAV_ZEVAZA_FINAL, Logo::DEvazadZevaza, nameIn<BaseData::ZizavMatchZevazaCup>, nullptr, cupResult<ZizavZevaza>},
    {GameDef::MATCH_CATEGORY_ZIZAV_CROWNS, GameDef::MATCH_CATEGORY_ZIZAV_CROWNS, Logo::DEvazadCrowns, nameIn<BaseData::ZizavMatchCrownsCup>, nullptr, cupResult<ZizavCrowns>},
};
// clang-format on

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Shared::Rays, mRays);
    ELEMENT(Logo, mLogo);
    ELEMENT(Label, mMatchNameTitleTxt);
    ELEMENT(Label, mVictoryTxt);  // of a champion
    ELEMENT(Label, mResultTxt);
    ELEMENT(Button, mBkBtnGo, text("common_close"), filled);
    void Dress() override;
};

// Show() turns the category into a row of kRows, and the row into logo, title and words.
// ShowResult() then decides which of the two result labels carries the words.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // Bound before the search, so the window can be closed even when no row fits the category.
        mView->mBkBtnGo->onClick = bind(this, &Scene::Close);
        auto& ranking = *mBuilder->mSkitRanking;
        for (auto& row : kRows) {
            // Skips a row only if the category lies outside its range; one equal to `first` or
            // `last` is accepted.
            if (ranking.cat < row.first || ranking.cat > row.last) continue;
            // The picture is loaded by its name if the row can supply one. Otherwise the logo
            // works from the competition's id and the row's type.
            if (row.emblem) LoadAsync(*mView->mLogo, row.emblem(ranking.id));
            else mView->mLogo->SetInfo(ranking.id, row.logo);
            mView->mMatchNameTitleTxt->SetText(row.name(ranking.id));

            // A result of 0 never reaches the row's function. It becomes an empty text, for which
            // ShowResult() hides the label.
            constexpr int kNoResult = 0;
            String words = ranking.result == kNoResult ? String("") : row.result(ranking.result);
            // Returning from inside the loop ends the search, so the error below is logged only
            // when no row has matched.
            return ShowResult(ranking.result, words);
        }
        logError("MATCH_CATEGORY が不正です. MATCH_CATEGORY:", ranking.cat);
    }

    void ShowResult(int result, const String& words) {
        constexpr int kChampion = 1;
        // Result 1 takes the path below, with rays, large label and sound. Result 2, for example,
        // only fills mResultTxt, and result 0 comes with empty words and leaves even that label
        // hidden.
        if (result != kChampion) {
            mView->mResultTxt->SetActive(!words.empty());
            return mView->mResultTxt->SetText(words);
        }
        // The rays and mVictoryTxt were hidden by Dress(), so they have to be activated here.
        // mResultTxt stays hidden on this path.
        mView->mRays->mColor = palette::kGold;
        mView->mRays->SetActive(true);
        mView->mVictoryTxt->SetActive(true);
        mView->mVictoryTxt->SetText(words);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_VICTORY);
    }

    bool AutoTapSet() override {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);  // as when a player taps the button
        Close();
        return true;
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    constexpr float kNoRadius = 0;
    Node& dim = plate(stretched(node(), "Dim"), kPlate, kNoRadius);
    dim.GetComponent<Image>()->SetCatchesRays(true);  // nobody can tap the screen behind

    put(stretched(node(), "Light"), mRays);
    // The rays are docked to the same middle point as the stage but moved by 170, and are 60 wider
    // than its 700.
    dock(*mRays.node(), {.5f, .5f}, {0, 170}, {760, 760});

    Node& stage = dock(box(node(), "Stage"), {.5f, .5f}, {}, {700, 0});
    column(stage, {}, 24);
    put(row(box(stage)), mLogo);
    put(stage, mMatchNameTitleTxt, mVictoryTxt, mResultTxt);
    put(row(box(stage), {.top = 24}), mBkBtnGo);
    crest(mLogo, 280);
    say(mMatchNameTitleTxt, 40);
    shout(mVictoryTxt, 96);
    shout(mResultTxt, 72, kSoft);
    sized(mBkBtnGo, 420, kControl);

    // ShowResult() shows what belongs to the result.
    for (Node* part : {mRays.node(), mVictoryTxt.node(), mResultTxt.node()}) part->SetActive(false);
}

SCREEN("Prefabs/Match/win_match_confirm_result")

}  // namespace
}  // namespace Palvo::Scenes::MatchConfirmResult
