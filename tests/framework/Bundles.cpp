/*
 * Follows bundles from the host's list into the cache folder, into memory and out again. Each test
 * calls openBundles, sets up any trouble with server().next before the request that is to meet it,
 * and asks Manager to load or download. The work then goes on in settle or pass, and states,
 * counts and files are looked at after that. A load counts one use and an unload takes one back; a
 * bundle with no use left falls back to its stored file, if there is one.
 */
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Sound.h"
#include "framework/ab/Initializer.h"
#include "framework/ab/Loader.h"
#include "framework/ab/Manager.h"
#include "framework/ab/ProxyManager.h"
#include "framework/sound/Sheets.h"
#include "tests/Hand.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace RORUR::Ab;
using engine::Texture, RORUR::Ab::Manager;
using State = Data::State;

namespace {

constexpr const char* kEmblem = "emblem00.png";

// Puts a bundle on the manager's list without the host. Dependencies are kept as places in that
// list, so the ones named have to be entered first: b and c before a call with "b,c,b".
Ref<Data> entry(const char* name, const char* dependencies = nullptr) {
    auto data = New<Data>();
    data->name = name;
    data->save = true;
    if (dependencies)
        data->dependencies = String(dependencies).split(",").map([](auto& name) { return Manager::GetData(name)->index; });
    Manager::Merge(data);
    return data;
}

std::string pathOf(const Ref<Data>& data) { return std::string(data->StorageFullPath()); }

}  // namespace

TEST(Bundles, comeFromTheHostAndStayHere) {
    openBundles();
    Ref<Data> emblem = Manager::GetData(kEmblem);
    ASSERT_TRUE(emblem);
    EXPECT_FALSE(Manager::Exists(emblem));
    EXPECT_FALSE(Manager::LoadAsset<Texture>(kEmblem));

    std::vector<State> states;
    Manager::Load(emblem, unbound([&](Ref<Data> data) { states.push_back(data->state); }));
    EXPECT_EQ(Manager::Load(emblem, {}), Manager::GetLoader());  // one batch until it has begun
    settle();
    EXPECT_EQ(states, (std::vector{State::Loaded}));
    EXPECT_EQ(emblem->refcount, 2);
    auto picture = Manager::LoadAsset<Texture>(kEmblem);
    EXPECT_EQ(picture->width(), 200);
    EXPECT_EQ(picture, Manager::LoadAsset<Texture>(kEmblem));
    EXPECT_EQ(files::size(pathOf(emblem)), emblem->size);

    // The next run trusts what it checked, and asks nobody.
    Manager::UnloadAll();
    EXPECT_EQ(emblem->state, State::Exists);
    Manager::Clear();
    server().next(kEmblem, "error");
    openBundles();
    Manager::Load(Manager::GetData(kEmblem));
    settle();
    EXPECT_TRUE(Manager::LoadAsset<Texture>(kEmblem));
}

TEST(Bundles, areFetchedAgainAfterTroubleAndNeverKeptInPart) {
    openBundles();
    for (const char* fault : {"cut", "page", "error", "dead"}) {
        Ref<Data> emblem = Manager::GetData(kEmblem);
        // Without this, the file stored in the round before would do, and the fault would not be
        // met.
        Manager::RemoveCacheFile(emblem);
        server().next(kEmblem, fault);
        Manager::Download(emblem);
        settle();
        EXPECT_EQ(emblem->state, State::Exists) << fault;
        EXPECT_EQ(files::size(pathOf(emblem)), emblem->size) << fault;
    }

    int errors = 0, called = 0;
    Manager::onLoadError = unbound([&](String, Ref<Data>, Exception error) { errors += error.code == Exception::Code::Hash; });
    Ref<Data> emblem = Manager::GetData(kEmblem);
    Ref<Data> other = Manager::GetData("item_ic_00.png");
    Manager::RemoveCacheFile(emblem);
    // Five wrong pages outlast the manager's tries, so it gives up with one Hash error and no
    // file. The callback still comes twice, for the failed bundle as for the good one.
    for (int i = 0; i < 5; ++i) server().next(kEmblem, "page");
    Manager::Download({emblem, other}, unbound([&](Ref<Data>) { ++called; }));
    settle();
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(called, 2);
    EXPECT_EQ(emblem->state, State::NotExists);
    EXPECT_FALSE(files::exists(pathOf(emblem)));
}

TEST(Bundles, areThereThoughTheDiskTakesNone) {
    // A file in the folder's place makes the writes below it fail. It has to lie there before
    // openBundles, which stores the list and so gives the first of the two notices.
    files::write(files::cacheFolder() + "/AssetBundle", "a file in the folder's place");
    int told = 0;
    Manager::onFailedWrite = unbound([&] { ++told; });
    openBundles();
    EXPECT_EQ(told, 1) << "of the list";
    Manager::Load(Manager::GetData(kEmblem));
    settle();
    EXPECT_TRUE(Manager::LoadAsset<Texture>(kEmblem));
    EXPECT_EQ(told, 2);

    Array<Ref<Data>> music = Manager::GetData({"bgm_main_1.cue", "bgm_main_1.wave"});
    Manager::Load(music);
    settle();
    EXPECT_TRUE(RORUR::Sound::LoadCueSheet("bgm_main_1", RORUR::Sound::Place::Bundles, true));
    Manager::Unload(music);
    EXPECT_FALSE(Manager::Exists(music[0]));
    EXPECT_EQ(engine::CueSheets::Find("bgm_main_1", 0)->samples->size() > 0, true) << "they outlive the bundle";
}

TEST(Bundles, thatAreDamagedLaterAreFetchedAgain) {
    openBundles();
    for (const char* name : {"bgm_main_1.cue", "match_logic_data"}) {
        Ref<Data> data = Manager::GetData(name);
        Manager::Download(data);
        settle();
        std::string whole = *files::read(pathOf(data));
        std::string damaged = whole;
        // One flipped bit leaves the size as it was, so the damage shows only in the content.
        damaged[damaged.size() / 2] ^= 1;
        files::write(pathOf(data), damaged);
        Manager::Load(data);
        settle();
        EXPECT_TRUE(data->IsLoaded()) << name;
        EXPECT_TRUE(files::read(pathOf(data)) == whole) << name;
    }
}

TEST(Bundles, areGivenUpWhenNothingComesForSomeSeconds) {
    openBundles();
    Ref<Data> emblem = Manager::GetData(kEmblem);
    server().next(kEmblem, "stall");
    Manager::Download(emblem);
    // After 3.9 seconds the download still waits; by 4.3 it has been given up and is asked for
    // again, and the stall was set for one request.
    for (int i = 0; i < 39; ++i) pass(.1f);
    EXPECT_EQ(emblem->state, State::Downloading);
    for (int i = 0; i < 4; ++i) pass(.1f);
    settle();
    EXPECT_EQ(emblem->state, State::Exists);

    // Whoever waits is told, also when somebody gives up.
    int called = 0;
    Manager::RemoveCacheFile(emblem);
    server().next(kEmblem, "stall");
    Manager::Load(emblem, unbound([&](Ref<Data> data) { called += data->state == State::NotExists; }));
    pass(.1f);
    Manager::Abort();
    settle();
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(files::exists(pathOf(emblem)));
}

TEST(Bundles, loadAndUnloadWithWhatTheyNeed) {
    openBundles(false);
    Ref<Data> b = entry("b");
    Ref<Data> c = entry("c");
    Ref<Data> a = entry("a", "b,c,b");
    for (auto& data : {a, b, c}) files::write(pathOf(data), engine::Bundle::pack({{data->name, engine::AssetKind::Data, "x"}}));

    int called = 0;
    for (int i = 0; i < 2; ++i)
        Manager::Load(a, unbound([&](Ref<Data> data) { called += data == a && b->IsLoaded() && c->IsLoaded(); }));
    settle();
    EXPECT_EQ(called, 2);
    // Each load of a counts once for every mention of a dependency: a has 2, b has 2 * 2 = 4 as it
    // is named twice, and c has 2, written here as the digits 242.
    EXPECT_EQ(a->refcount * 100 + b->refcount * 10 + c->refcount, 242);

    Manager::Unload(a);
    EXPECT_TRUE(a->IsLoaded() && b->IsLoaded() && c->IsLoaded());
    Manager::Unload(a);
    EXPECT_TRUE(a->IsExists() && b->IsExists() && c->IsExists());

    // What can't be read is no bundle, and the host does not have it.
    files::write(pathOf(c), "not a bundle");
    Manager::Load(c, unbound([&](Ref<Data> data) { called += data->IsNeedDownload(); }));
    // A name that isn't listed gives a null bundle, and its callback comes all the same, with
    // null, so nobody waits for ever.
    Manager::Load(Manager::GetData("nothing"), unbound([&](Ref<Data> data) { called += !data; }));
    settle();
    EXPECT_EQ(called, 4);
}

TEST(Bundles, areListedWithCare) {
    openBundles(false);
    auto list = New<Initializer>();
    std::string version(Manager::DataVersion());
    const char* rows =
        "plain\n"
        "../../evil\t1\n"
        "sound.cue\t-1\tRaw\tse\ta,,b\t 12\t0aF\t0,1,9\tja\n"
        "big\tword\t4\t\t\t\t123456789\n"
        "odd\t1\tBundle\n"
        "last\t1\t\t\ta\t\t\t2,3\t3\n"
        "[EOF] and what follows\n"
        "late\n";

    EXPECT_FALSE(list->Parse("other\n" + std::string(rows), false));
    EXPECT_TRUE(list->Parse("\xEF\xBB\xBF" + version + "\r\n" + rows, false));

    std::string seen;
    for (auto& data : Manager::DataList()) {
        seen += std::string(data->name) + (data->save ? " kept" : "") + (data->IsAsset() ? "" : " raw") + " " +
                std::to_string(data->size) + " " + (data->isHashCheck ? std::to_string(data->hash) : "-") + " " +
                std::to_string(int(data->language));
        for (int place : data->dependencies) seen += " >" + std::to_string(place);
        seen += "\n";
    }
    // Dependencies count the rows of the list, dropped ones too, and are turned into places among
    // the kept. In last, rows 2 and 3 become places 1 and 2, as the evil row is gone. In
    // sound.cue, row 0 stays, row 1 is the dropped one and 9 is past the end. The hash is read as
    // hex, 0aF = 175; nine digits are too many, so big is not checked.
    EXPECT_EQ(seen, "plain 0 - 1\nsound.cue kept raw 12 175 0 >0\nbig 0 - 1\nlast kept 0 - 3 >1 >2\n");
    EXPECT_EQ(Manager::GetDataTag({"a", "b"}).size(), 3);

    // A new content is looked at anew; the rest stays.
    for (auto& data : Manager::DataList()) data->state = State::Exists;
    // Size and hash of sound.cue differ from before, 12 to 13 and 0aF to 0B0, so what was known of
    // its file no longer counts.
    list->Parse(version + "\nplain\nsound.cue\t1\tRaw\t\t\t13\t0B0\n", false);
    EXPECT_EQ(Manager::GetData("plain")->state, State::Exists);
    EXPECT_EQ(Manager::GetData("sound.cue")->state, State::Unknown);
}

TEST(Bundles, lieInABankForAllWhoShowThem) {
    openBundles();
    Node::Create("bank")->AddComponent<ProxyManager>()->unloadDataNum = 1;
    ProxyManager::Instance()->unloadExecDataNum = 1;
    std::string shown;

    auto proxy = [&](const char* name) {
        auto* made = Node::Create(name)->AddComponent<LoadProxy>();
        made->onLoaded =
            unbound([&shown, name](Ref<Texture> picture) { shown += name + std::to_string(picture->width()) + " "; });
        return made;
    };

    LoadProxy* a = proxy("a");
    LoadProxy* b = proxy("b");
    LoadProxy* c = proxy("c");
    c->node().SetActive(false);
    for (auto* one : {a, b, c}) ProxyManager::Load(kEmblem, one);
    settle();
    // The latest to ask is told first, and c, which is not active, waits until it is.
    EXPECT_EQ(shown, "b200 a200 ");

    c->node().SetActive(true);
    settle(2);
    EXPECT_EQ(shown, "b200 a200 c200 ");

    Ref<Data> emblem = Manager::GetData(kEmblem);
    EXPECT_EQ(emblem->refcount, 1);
    ProxyManager::Load("item_ic_00.png", a);  // of the bundles only the latest stays
    settle();
    EXPECT_EQ(emblem->refcount, 0);
    server().next(kEmblem, "error");
    ProxyManager::Load(kEmblem, a);
    // No settle comes before this line: the bank still had the picture though its bundle was let
    // go, so the host wasn't needed.
    EXPECT_EQ(shown, "b200 a200 c200 a160 a200 ");
}

TEST(Bundles, tellWhatIsLeftToDownload) {
    openBundles(false);
    Ref<Data> c = entry("c");
    Ref<Data> a = entry("a", "c");
    Ref<Data> b = entry("b", "c");
    Ref<Data> here = entry("here");
    for (auto& data : {a, b, c, here}) data->size = 10;
    files::write(pathOf(here), "1234567890");
    DownloadInfo info = GetDownloadInfo({a, nullptr, b, here});
    // a, b and c make 30: c is needed by both but counted once, the null is passed over, and here
    // already lies in the cache with its full ten bytes.
    EXPECT_EQ(info.totalSize, 30);
    EXPECT_EQ(info.datas.size(), 2);
    EXPECT_EQ(info.totalDatas[1], c);
    EXPECT_EQ(GetDownloadedFileSize({a, b, here}), 10);
}
