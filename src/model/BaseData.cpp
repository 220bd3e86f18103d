#include "model/BaseData.h"

#include "api/MasterClub.h"
#include "api/MasterMisc.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "common/RecordJson.h"
#include "common/RecordValue.h"
#include "common/ThreadPool.h"
#include "engine/Log.h"
#include "engine/Routine.h"

namespace Palvo {
namespace {

using namespace HttpRequest::Common;

// All documents with what is made from them. A worker fills one category of a store of its own.
struct Store : Object {
    Ref<SSvBaseDataCategory1> Category1 = New<SSvBaseDataCategory1>();
    Ref<SSvBaseDataCategory2> Category2 = New<SSvBaseDataCategory2>();
    Ref<SSvBaseDataCategory3> Category3 = New<SSvBaseDataCategory3>();
    Ref<SSvBaseDataCategory4> Category4 = New<SSvBaseDataCategory4>();
    Ref<SSvBaseDataCategory5> Category5 = New<SSvBaseDataCategory5>();

#define BY_ID(category, Name, key, table) std::decay_t<decltype(BaseData::Name())> Name;
#define LIST(category, Name)  // lists stay in their documents; nothing is done for them until the end of this file
#define MADE(category, Name, ...) __VA_ARGS__ Name;
    PALVO_BASE_DATA(BY_ID, LIST, MADE)
#undef BY_ID
#undef MADE

    std::string trouble;  // why its category can't be used

    wire::Record& document(int category) const {
        wire::Record* all[] = {Category1.get(), Category2.get(), Category3.get(), Category4.get(), Category5.get()};
        return *all[category - 1];
    }
};

Store& store() {
    static Ref<Store> one = New<Store>();
    return *one;
}

// ---- Filling

[[noreturn]] void refuse(const std::string& why) { throw std::runtime_error(why); }

void mustBeThere(const engine::ArrayBase& table, const char* name) {
    if (table.isNone()) refuse(std::string(name) + " is missing");
}

void add(RowIndex& rows, int id, const Ref<wire::Record>& row, const char* table) {
    if (!rows.insert(id, row)) refuse(Format::text("{0} has {1} twice", table, id).c_str());
}

// A row of a list of records, or nullptr if the list has none there.
wire::Record* rowAt(const wire::List& list, int i) {
    auto& row = *static_cast<const RefBase*>(list.at(i));
    return static_cast<wire::Record*>(row.object());
}

// Fills an index with the rows of a table, by the field `key`.
void index(RowIndex& rows, const wire::Record& document, const char* table, const char* key) {
    const wire::Field& field = *document.GetTable().find(table);
    const wire::Field& id = *field.record->find(key);
    auto& list = *static_cast<const wire::List*>(field.in(document));
    mustBeThere(list, table);

    rows.clear();
    for (int i = 0; i < list.size(); ++i) {
        wire::Record* row = rowAt(list, i);
        add(rows, int(wire::longOf(id.kind, id.in(*row))), row, table);
    }
}

// Fills an index with rows that stand one level deeper: in the `list` of each row of a table.
template <class Outer, class Key>
void indexInner(RowIndex& rows, const Array<Outer>& list, const char* table, Key key) {
    rows.clear();
    for (auto& outer : list) {
        mustBeThere(outer->list, table);
        for (auto& row : outer->list) add(rows, key(*row), row, table);
    }
}

// Refuses null rows, so that nobody who walks a list has to ask.
void checkLists(const wire::Record& record) {
    record.GetTable().each([&](const wire::Field& field) {
        bool isListOfRecords = field.kind == wire::Kind::Record && field.depth == 1;
        if (!isListOfRecords) return;
        auto& list = *static_cast<const wire::List*>(field.in(record));
        for (int i = 0; i < list.size(); ++i) {
            wire::Record* row = rowAt(list, i);
            if (!row) refuse(std::string(field.name) + " has a row that is none");
            checkLists(*row);
        }
    });
}

// The next three fill what is MADE from a document.
void make3(Store& s) {
    auto& document = *s.Category3;
    mustBeThere(document.PlayerSkillFilterType, "PlayerSkillFilterType");
    for (auto& row : document.PlayerSkillFilterType) {
        // Filters are counted from 0 here, and from 1 in the document. Of several rows for one filter, the first one stays.
        if (row->filter_type > 0) s.PlayerSkillFilterType.insert(row->filter_type - 1, row);
    }

    mustBeThere(document.PlayerEvolve, "PlayerEvolve");
    for (auto& row : document.PlayerEvolve) s.PlayerEvolve[row->evolve_type][row->base_rarity].add(row);

    mustBeThere(document.PlayerRetirePrize, "PlayerRetirePrize");
    for (auto& row : document.PlayerRetirePrize)
        s.PlayerRetirePrize[row->rarity][row->retire_player_type][row->breakthrough].add(row);
}

void make4(Store& s) {
    auto& document = *s.Category4;
    // Pitches may be missing: there is a usual one for every stadium.
    if (document.StadiumPitch) index(s.StadiumPitch, document, "StadiumPitch", "stadium_id");
    indexInner(s.ClubEditUniform, document.ClubEditUniform, "ClubEditUniform", [](auto& row) { return row.uniform_id; });
    indexInner(
        s.RorizirodiEditPartsItem, document.RorizirodiEditParts, "RorizirodiEditParts", [](auto& row) { return row.parts_id; });
}

void make5(Store& s) {
    auto& document = *s.Category5;
    mustBeThere(document.PlayerInjuryRecoveryCost, "PlayerInjuryRecoveryCost");
    for (auto& row : document.PlayerInjuryRecoveryCost)
        if (!s.PlayerInjuryRecoveryCost[row->is_in_zizav].insert(row->rarity, row))
            refuse("PlayerInjuryRecoveryCost has a rarity twice");
}

// Puts tables into the order in which they are searched: those of players from the lowest score up, that of teams from the highest
// grade down.
void sort5(SSvBaseDataCategory5& document) {
    // PlayerGrade is checked when its index is made, and PlayerScoreTotalParam may be missing: nothing here needs it.
    mustBeThere(document.TeamGrade, "TeamGrade");
    auto& totals = document.PlayerScoreTotalParam;
    document.TeamGrade = document.TeamGrade.sorted([](auto& a, auto& b) { return a->grade > b->grade; });
    document.PlayerGrade = document.PlayerGrade.sorted([](auto& a, auto& b) { return a->score < b->score; });
    totals = totals.sorted([](auto& a, auto& b) { return a->total_param < b->total_param; });
}

void fill(Store& s, int category, std::string_view json) {
    wire::Record& document = s.document(category);
    wire::readJson(json, document);
    checkLists(document);
    if (category == 5) sort5(*s.Category5);  // before the indexes are made, which keep the order of their tables

#define BY_ID(c, Name, key, table) \
    if (category == c) index(s.Name, document, #table, #key);
#define MADE(...)
    PALVO_BASE_DATA(BY_ID, LIST, MADE)
#undef BY_ID
#undef MADE

    if (category == 3) make3(s);
    if (category == 4) make4(s);
    if (category == 5) make5(s);
}

Ref<Store> storeOf(int category, std::string_view json) {
    auto made = New<Store>();
    try {
        fill(*made, category, json);
    } catch (const std::exception& e) {
        made->trouble = e.what();
    }
    return made;
}

// Puts a category of the other store in use. The former one goes there instead, and is destroyed with that store. A document
// without pitches leaves the former ones in use.
void exchange(Store& other, int category) {
    Store& s = store();
    if (category == 4 && !other.Category4->StadiumPitch) other.StadiumPitch = s.StadiumPitch;

#define DOCUMENT(c) \
    if (category == c) std::swap(s.Category##c, other.Category##c);
    DOCUMENT(1)
    DOCUMENT(2)
    DOCUMENT(3)
    DOCUMENT(4)
    DOCUMENT(5)
#undef DOCUMENT

#define BY_ID(c, Name, key, table) \
    if (category == c) std::swap(s.Name, other.Name);
#define MADE(c, Name, ...) \
    if (category == c) std::swap(s.Name, other.Name);
    PALVO_BASE_DATA(BY_ID, LIST, MADE)
#undef BY_ID
#undef MADE
}

Routine read(int category, std::string json, Callback<bool> done) {
    auto work = RORUR::Thread::ThreadPool::Invoke([category, json = std::move(json)] { return storeOf(category, json); });
    co_await until([work] { return work.isCompleted(); });
    Ref<Store> made = work.result();
    bool isGood = made && made->trouble.empty();
    if (isGood) exchange(*made, category);
    else logWarning("master data ", category, " stay as they were: ", made ? made->trouble : "no worker read them");
    done(isGood);
}

}  // namespace

void BaseData::Load(const String& type, std::string json, const Callback<bool>& done) {
    bool isKnown = type.size() == 1 && *type.c_str() >= '1' && *type.c_str() <= '5';
    if (isKnown) read(*type.c_str() - '0', std::move(json), done);
    else done(true);  // the game doesn't use other documents, so nothing has failed
}

#define DOCUMENT(c) \
    const SSvBaseDataCategory##c& BaseData::Category##c() { return *store().Category##c; }
DOCUMENT(1)
DOCUMENT(2)
DOCUMENT(3)
DOCUMENT(4)
DOCUMENT(5)

#undef LIST
#define BY_ID(c, Name, ...) \
    decltype(BaseData::Name()) BaseData::Name() { return store().Name; }
#define LIST(c, Name) \
    decltype(BaseData::Name()) BaseData::Name() { return store().Category##c->Name; }
#define MADE BY_ID
PALVO_BASE_DATA(BY_ID, LIST, MADE)

}  // namespace Palvo
