// The leagues of either career, or the cups, that the club may enter next.
#include "api/GameDef.h"
#include "api/Match.h"
#include "api/Menu.h"
#include "api/User.h"
#include "api/ZIzavMatch.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/open/Season.h"
#include "scenes/season/LeagueCell.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/MatchBg.h"

namespace Palvo::Scenes::LeagueAndCupSelect {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Match;
using namespace AutoScheduling;
using PALVO::Server::Define::GameDef;
using Shared::Match::SceneMode;

// A row of the list: a competition, or only the name of a category that has none.
struct Entry {
    String category;  // a title above the row; only the first row of a category has it
    Competition competition;
    // Null in a row that has only a title. Code that can meet such rows tests this before it uses
    // the competition.
    Ref<LeagueAndCupDetail::Builder> detail;
};

// The two parts are switched separately by Fill: the first row of a category shows both, the
// following rows only the cell, and an empty category only the title.
struct Row : Component, OwnLook {
    ELEMENT(Label, mCategoryTxt);
    ELEMENT(LeagueCell, mCell);
    void Dress() override;
};

// The next grade, and what opens it.
struct LockLeagueCell : Component, OwnLook {
    ELEMENT(Label, mCategoryTxt);
    ELEMENT(Label, mConditionTxt);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle);
    ELEMENT(LockLeagueCell, mLockLeagueCell, top);
    ELEMENT(List<Row>, mScrollRect);
    ELEMENT(Button, mSkipBtnPi, text("league_select_skip_cup"));
};

// Load puts one reply into the builder, and Show turns it into mEntries. The list, the guide and
// the automatic run then all work from these entries, so they must be complete before any of the
// three starts.
class Scene : public Screen<Builder, View> {
    using Detail = LeagueAndCupDetail::Builder;

    // The second career takes precedence: in that mode the two methods below are false whatever
    // mGameEvent says. So at most one of the three holds, and only one kind of reply is fetched
    // and listed.
    bool isSecondCareer() const { return mBuilder->mSceneMode == SceneMode::DEvazad; }
    bool isCup() const { return !isSecondCareer() && mBuilder->mGameEvent == GameEvent::Cup; }
    bool isLeague() const { return !isSecondCareer() && mBuilder->mGameEvent == GameEvent::League; }

    // Asks the server, unless the reply is there from before. `cache` is a field of the builder, so it outlives the request.
    template <class Request>
    void Fetch(Ref<typename Request::Response>& cache) {
        // With a cached reply there is no job, and the resource info isn't set again from the old
        // data.
        if (cache) return;
        AddJob(Request::Create(), [&cache](auto reply) {
            cache = reply;
            constexpr bool kHasResource = requires { reply->resource; };  // the reply with the cups has none
            // The test must be `if constexpr`: in this generic lambda the branch is then dropped
            // for a reply without the field, where a plain `if` would not compile.
            if constexpr (kHasResource) Context::SetResourceInfo(reply->resource);
        });
    }

    void Load() override {
        if (isSecondCareer()) Fetch<ZIzavMatch::ZIzavMatchLeagueListRequest>(mBuilder->mCachedZIzavLeagueResponse);
        if (isCup()) Fetch<MatchCupListRequest>(mBuilder->mCachedCupResponse);
        if (isLeague()) Fetch<MatchLeagueListRequest>(mBuilder->mCachedLeagueResponse);
        SetSceneBG(AbName::Match::Bg(SceneMode::Normal, mBuilder->mGameEvent));
    }

    void Show() override {
        mView->mTitle->SetText(T(isCup() ? "league_select_title_cup" : "league_select_title_league"));
        // Hidden by default; AddLeagues shows it again if there is a next grade.
        mView->mLockLeagueCell->SetActive(false);
        if (isSecondCareer())
            AddCategories(mBuilder->mCachedZIzavLeagueResponse->league_category_list, &Detail::mSelectedZMLeagueInfo);
        if (isLeague()) AddLeagues(*mBuilder->mCachedLeagueResponse);
        if (isCup())
            for (auto& cup : mBuilder->mCachedCupResponse->cup_info_list) Add("", cup, &Detail::mSelectedCupInfo);

        mView->mScrollRect.Show(mEntries, bind(this, &Scene::Fill));
        mView->mScrollRect->Keep(mBuilder->mScrollPosCache);
        // isCup() has to come first, as the reply with the cups may be null for the other kinds.
        mView->mSkipBtnPi->SetActive(isCup() && mBuilder->mCachedCupResponse->is_skippable == 1);
        mView->mSkipBtnPi->onClick = bind(this, &Scene::SkipCup);

        auto isOpen = [](const Entry& entry) { return entry.detail && !entry.competition.isLocked; };
        // This index counts rows with only a title too: an empty category, a locked league and an
        // open one give 2. If nothing is open, it equals the number of entries, one past the last
        // row.
        int firstOpen = int(std::ranges::find_if(mEntries, isOpen) - mEntries.begin());
        Explain(firstOpen);
    }

    // ---- The list

    // `selected` is the field of the detail page for this kind of competition.
    template <class Info>
    void Add(const String& category, const Ref<Info>& info, Ref<Info> Detail::*selected) {
        // Each row gets its own builder, filled completely here, so that a tap or the automatic
        // run has only to call ChangeScene.
        auto detail = New<Detail>();
        detail->mGameEvent = isCup() ? GameEvent::Cup : GameEvent::League;
        detail->mSceneMode = isSecondCareer() ? SceneMode::DEvazad : SceneMode::Normal;
        detail->mCachedLeagueResponse = mBuilder->mCachedLeagueResponse;  // for the sponsors' guide
        // Only this one field is set, and the detail page tells the kind by it: it looks for a cup
        // first, then for a league of the second career, and otherwise takes the ordinary league.
        detail.get()->*selected = info;
        mEntries.add({category, Describe(*info), detail});
    }

    template <class Categories, class Info>
    void AddCategories(const Categories& categories, Ref<Info> Detail::*selected) {
        for (auto& category : categories) {
            // A copy, because it is cleared after the first league. A category with leagues A and
            // B gives one row with the name and A, then one with no name and B.
            String name = category->category_name;
            for (auto& league : category->league_list) {
                Add(name, league, selected);
                name = "";  // it stands only above the first one
            }
            // An empty category still gets its title, unless it has no name either; then it adds
            // no row.
            if (category->league_list.empty() && !name.empty()) mEntries.add({.category = name});
        }
    }

    void AddLeagues(const MatchLeagueListResponse& reply) {
        // A missing next grade and one whose is_valid isn't 1 are treated alike: the locked cell
        // stays hidden.
        if (auto& next = reply.next_league_info; next && next->is_valid == 1) {
            mView->mLockLeagueCell->SetActive(true);
            mView->mLockLeagueCell->mCategoryTxt->SetText(next->category_name);
            mView->mLockLeagueCell->mConditionTxt->SetText(next->unlock_info);
        }
        AddCategories(reply.league_category_list, &Detail::mSelectedLeagueInfo);
    }

    void Fill(Row& row, Entry& entry) {
        row.mCategoryTxt->SetActive(!entry.category.empty());
        row.mCategoryTxt->SetText(entry.category);
        row.mCell->SetActive(bool(entry.detail));
        // The click holds the builder through its own Ref, so it doesn't depend on the entry or
        // the row.
        if (entry.detail) row.mCell->Show(entry.competition, unbound([detail = entry.detail] { detail->ChangeScene(); }));
    }

    // Plays the guide, once. It may point at this entry, if there is one.
    void Explain(int entry) {
        // The second career has no guide here, and neither of the replies read below is fetched
        // for it.
        if (!isCup() && !isLeague()) return;
        auto& guide = isCup() ? mBuilder->mCachedCupResponse->guide : mBuilder->mCachedLeagueResponse->guide_league;
        auto target = [this, entry](int request) -> Node* {
            bool isKnown = request == GameDef::SKIT_CL_FLAG_CUPSEL_TOP || request == GameDef::SKIT_CL_FLAG_LEAGUESEL_ZPL;
            if (!isKnown) return Palvo::Base::Drama::LogUnknownRequest(request);
            // The row is looked up when the guide asks for it, not when the guide starts. An index
            // without a row gives no target.
            auto* row = mView->mScrollRect.row(entry);
            return row ? row->mCell.node() : nullptr;
        };
        // `guide` refers to the field in the cached reply, so this empties it there as well. If
        // the page opens again with the same reply, the guide isn't told twice.
        auto untold = std::exchange(guide, nullptr);
        mView->StartRoutine(PlayGuide(untold, PointsAt(*this, target)));
    }

    // ---- Leaving

    Routine SkipCup() {
        // Without consent nothing is sent, and the page stays as it is.
        if (!co_await Confirm(T("league_select_skip_cup_mes"))) co_return;
        auto reply = co_await Job(User::UserEntrySkipStepMatchIdxRequest::Create());
        Context::GoHomeForStories(reply->drama_play_phase_list);
    }

    void OnBack2PreviousScene() override { Context::GoHome(); }

    Routine CoAutoScheduling() override {
        if (!isCup() || GetAutoStatus() != AutoStatus::KLD_LEAGUE) co_return;
        // This option is tested before the wanted cup, so it ends the run even if that cup is in
        // the list.
        if (Get(AutoStatus::KLD_LEAGUE, Option::StopCupSelect) == 1) co_return OnTerminateRequest(REASON::CUP_SELECT);

        int wanted = Get(AutoStatus::KLD_LEAGUE, Option::CupID);  // 0: any cup
        // `detail` needs no test here: only categories add rows without one, and for cups each
        // entry comes from Add.
        auto* cup = mEntries.find([wanted](auto& entry) { return !wanted || entry.detail->mSelectedCupInfo->cup_id == wanted; });
        // If cup 7 is wanted but not listed, the run ends with a reason. If any cup would do and
        // the list is empty, the method just returns.
        if (!cup && wanted) co_return OnTerminateRequest(REASON::CUP_SELECT_ID);
        if (!cup) co_return;

        auto detail = cup->detail;  // a copy: a pointer into a list isn't kept over a pause
        co_await WaitByTimer();
        detail->ChangeScene();
    }

    Array<Entry> mEntries = Array<Entry>(0);
};

// ---- Looks

void Row::Dress() {
    using namespace engine::kit;
    column(node(), {}, 6);
    say(mCategoryTxt, 26, kGold, kLeft);
    room(*mCell.node(), {.width = 600, .growX = 1, .growY = 0});
}

void LockLeagueCell::Dress() {
    using namespace engine::kit;
    plate(row(node(), {.x = 18, .y = 14}, 16));
    say(mCategoryTxt, 26, kOff, kLeft);
    say(mConditionTxt, 23, kSoft, kRight, kRegular);
    room(*mConditionTxt.node(), {.width = 400, .growX = 1});
}

SCREEN("Prefabs/LeagueandCup/cup_select_new", .footer = false, .menu = false, .canTopUp = false, .leadsHome = true)

}  // namespace
}  // namespace Palvo::Scenes::LeagueAndCupSelect
