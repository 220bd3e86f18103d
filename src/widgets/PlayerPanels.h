#pragma once

#include "engine/ui.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Icons.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerStats;
namespace Common {
struct SSvPlayerPlaystyleBase;
}
}  // namespace Palvo::HttpRequest

// The parts of a player's detail that the development screens show as well.
namespace Palvo::Scenes::PlayerDetailTop {

// His play style, the group of styles that it belongs to, and a button that tells when the style bursts.
class PanelPlayStyle : public Component {
public:
    using Style = Ref<HttpRequest::Common::SSvPlayerPlaystyleBase>;
    void Set(const Style& style, const Ref<HttpRequest::SSvPlayerDetail>& player, bool isStarChallenge = false);
    void Set(const Style& style);  // with the name that it has after a limit break
    void SetText(const Style& style, bool wasLimitBreak);

protected:
    ELEMENT(PlayStyleIcon, mIcon);
    ELEMENT(Label, mName);
    ELEMENT(Label, mLine, note);
    ELEMENT(Button, mAbilityBurstInfoBtn, text("player_detail_ability_burst_btn"));
};

// Matches, rating, goals and assists of this season. Without statistics each is "-".
class PanelStats : public Component {
public:
    void Set(const Ref<HttpRequest::SSvPlayerStats>& stats);

protected:
    ELEMENT(Label, mTitleTxt, text("player_detail_stats_season"));
    ELEMENT(CellParts2Steps[4], mItems);
};

// What he has done in his whole career. There are no awards yet, and the last line says so.
class PanelStatsTotal : public Component {
public:
    void Set(const Ref<HttpRequest::SSvPlayerStats>& stats);

protected:
    ELEMENT(Label, mTitleTxt, text("player_detail_stats_total"));
    ELEMENT(CellParts2Steps[4], mItems);
    ELEMENT(Label, mAwardTitle, text("player_detail_award_title"));
    ELEMENT(Label, mAwardName);
};

// His own skills, the inherited ones, and that of his limit break. Where the user can change them, the screen sets what a tap on
// an entry of SkillList does.
class PanelSkill : public Component {
public:
    void Set(const HttpRequest::SSvPlayerDetail& player);
    void Reset();
    const Array<Handle<Shared::PlayStyleSkill>>& SkillList() const { return mSkills; }

protected:
    ELEMENT(Label, mTitleTxt, text("common_skill"));
    ELEMENT(Template<Shared::PlayStyleSkill>, mPrefab);

private:
    Array<Handle<Shared::PlayStyleSkill>> mSkills;
};

// What his play style adds to his parameters.
class PanelBuff : public Component {
public:
    void Set(const Array<Ref<HttpRequest::SSvPlaystyleBuff>>& buffs);
    void Reset();
    const Array<Handle<Shared::PlayStyleBuff>>& BuffList() const { return mBuffs; }

protected:
    ELEMENT(Label, mTitleTxt, text("common_buff"));
    ELEMENT(Template<Shared::PlayStyleBuff>, mPrefab);

private:
    Array<Handle<Shared::PlayStyleBuff>> mBuffs;
};

// The slots for what he learns abroad. The panel is hidden when he has none.
class PanelStudyAbroad : public Component {
public:
    void Set(const Array<StudyAbroadResult::Argument>& slots, bool isStarChallenge = false);

protected:
    ELEMENT(StudyAbroadResult[2], mStudyAbroadResults);
};

}  // namespace Palvo::Scenes::PlayerDetailTop
