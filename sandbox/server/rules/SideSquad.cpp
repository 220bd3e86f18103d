#include "sandbox/server/rules/SideSquad.h"

#include "api/SavedStrategy.h"
#include "api/Team.h"
#include "api/Views.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;

namespace {

std::vector<SquadCalls>& allSquads() {
    static std::vector<SquadCalls> all;
    return all;
}

// An empty request of the call with this path, if it is among these.
template <class... Requests>
Ref<wire::Record> requestAt(std::string_view path) {
    const Ref<wire::Record> all[] = {New<Requests>()...};
    for (auto& request : all)
        if (request->GetTable().call->path == path) return request;
    return nullptr;
}

// Some calls of a final's deck are named more briefly than the club's.
constexpr std::pair<std::string_view, std::string_view> kBriefly[] = {{"TeamHCList.do", "TeamHeadcoachList.do"},
    {"HeadcoachChange.do", "TeamHeadcoachChange.do"}, {"AssistantcoachChange.do", "TeamAssistantcoachChange.do"},
    {"AssistantcoachRemove.do", "TeamAssistantcoachRemove.do"}};

Ref<wire::Record> deckCallAt(std::string_view path) {
    for (auto& [brief, whole] : kBriefly)
        if (path == brief) path = whole;
    return requestAt<TeamTopRequest, TeamOrderSetRequest, TeamOrderAutoSetRequest, TeamFormationSetRequest, TeamTacticsSetRequest,
        TeamGamePlanSetRequest, TeamPositionEditRequest, TeamPositionResetRequest, TeamRollSetRequest, TeamKeyManSetRequest,
        TeamKeyManResetRequest, TeamHeadcoachListRequest, TeamHeadcoachChangeRequest, TeamAssistantcoachChangeRequest,
        TeamAssistantcoachRemoveRequest>(path);
}

// While it lives, the club's answers work on the other squad.
class Exchange {
public:
    Exchange(Career& club, Career& other) : mClub(club), mOther(other) { exchange(); }
    ~Exchange() { exchange(); }

private:
    void exchange() {
        std::swap(mClub.players, mOther.players);
        std::swap(mClub.decks, mOther.decks);
        std::swap(mClub.active_deck_idx, mOther.active_deck_idx);
        std::swap(mClub.uniform, mOther.uniform);
        std::swap(mClub.shirts, mOther.shirts);
        std::swap(mClub.club, mOther.club);  // its name, crest and league
    }
    Career &mClub, &mOther;
};

// Answers as the club's own call does.
void answerWith(
    World& world, const SquadCalls& calls, const Ref<wire::Record>& clubCall, const wire::Record& request, wire::Record& reply) {
    SideSquad& squad = calls.of(world);
    Ref<Career> club = asClub(world, squad);
    auto before = clone(deckOf(*club, kActiveDeck));

    copySameFields(request, *clubCall);

    // Where a squad has only one deck, the request doesn't name it.
    if (auto order = clubCall.as<TeamOrderSetRequest>(); order && !request.GetTable().find("change_deck_idx"))
        order->change_deck_idx = squad.active_deck_idx;

    // `arrangements` remembers, by a deck's number, how its formations were set. The decks of this squad have the same numbers as
    // those of the club, whose arrangements are laid aside. A refusal needn't put them back: it undoes the whole call.
    auto& arrangements = world.ofCareer<SavedStrategy>().arrangements;
    auto ofClub = std::exchange(arrangements, {});
    {
        Exchange exchange(world.career(), *club);
        answerAs(world, *clubCall, *clubCall, reply);  // twice: it names the call, and is the request
    }
    arrangements = ofClub;

    squad.active_deck_idx = club->active_deck_idx;  // the decks needn't be copied back: the squad shares them
    bool onlyReads = clubCall.as<TeamTopRequest>() || clubCall.as<TeamHeadcoachListRequest>();
    if (calls.check && !onlyReads) calls.check(world, *club, *before);

    // Some replies have the deck as `deck`, others as `deck_data`, so both are filled.
    TeamTopResponseBase told;
    copySameFields(reply, told);
    if (!told.deck)
        told.deck = told.deck_data ? told.deck_data : withCoachedCards(*club, *deckOf(*club, kActiveDeck), world.master());
    told.deck_data = told.deck;
    copySameFields(told, reply);
}

}  // namespace

bool SquadCalls::add(const SquadCalls& calls) {
    // To the front, so that a test can put a squad of its own in the place of one that is there.
    allSquads().insert(allSquads().begin(), calls);
    return true;
}

bool answerForSquad(World& world, const wire::Record& request, wire::Record& reply) {
    std::string_view path = request.GetTable().call->path;
    for (const SquadCalls& calls : allSquads()) {
        if (!path.starts_with(calls.prefix)) continue;
        auto clubCall = deckCallAt(path.substr(std::string_view(calls.prefix).size()));
        if (!clubCall) continue;

        answerWith(world, calls, clubCall, request, reply);
        return true;
    }
    return false;
}

Ref<SideSquad> squadFromClub(World& world, int deck) {
    auto squad = New<SideSquad>();
    squad->with_club = 1;
    squad->active_deck_idx = deck ? kFirstDeck : world.career().active_deck_idx;
    for (auto& one : world.career().decks)
        if (!deck || one->deck_idx == deck) squad->decks.add(clone(one));
    if (squad->decks.empty()) refuse("DATA_NOT_EXIST", "この編成は見つかりませんでした。");
    if (deck) squad->decks[0]->deck_idx = kFirstDeck;
    return squad;
}

Ref<SideSquad> squadOf(const Career& club) {
    auto squad = New<SideSquad>();
    squad->players = club.players;
    squad->uniform = club.uniform;
    squad->decks = {clone(deckOf(club, kActiveDeck))};
    squad->decks[0]->flag_own_deck = 1;  // the user arranges it as he does his own
    squad->active_deck_idx = squad->decks[0]->deck_idx = kFirstDeck;
    return squad;
}

void actAs(World& world, Career& club, const std::function<void()>& act) {
    Exchange exchange(world.career(), club);
    act();
}

Ref<Career> asClub(World& world, const SideSquad& squad) {
    auto club = New<Career>(world.career());

    // Each squad has its own copies of the cards, since a card tells the player's place in the squad.
    club->players = squad.with_club ? club->players.copy() : Array<Ref<SSvPlayerDetail>>(0);
    club->players.addAll(squad.players);
    for (auto& player : club->players) player = shallowCopy(player);

    club->decks = squad.decks;
    club->active_deck_idx = squad.active_deck_idx;
    if (squad.uniform) club->uniform = squad.uniform;
    if (!squad.shirts.empty()) club->shirts = squad.shirts;

    for (auto& deck : club->decks) {
        replaceLeavers(*deck, *club, world.master());
        evaluate(*deck, *club, world.master());
    }

    notePlacesOnCards(*club);
    return club;
}

}  // namespace sandbox
