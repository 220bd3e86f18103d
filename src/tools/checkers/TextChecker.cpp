// Pages through the Chinese texts of client and server, one key at a time, to see how each is set.
#include "common/JsonData.h"
#include "engine/Files.h"
#include "framework/Localize.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"
#include "tools/checkers/CheckFile.h"

#include <span>

namespace Palvo::Scenes::TextChecker {
namespace {

using namespace Checkers;
using RORUR::Common::Json::Data;

constexpr int kSteps[] = {-100, -10, -1, 1, 10, 100};

// The texts of the client, in the order in which they are paged through.
constexpr const char* kClientTables[] = {"athlete_dev", "auto_scheduling", "club_edit", "common", "dialog", "drama", "friend",
    "game_def", "game_start", "grow", "home", "human_rsrc", "iap", "league", "manager_contract", "match_broadcasting",
    "match_common", "mission", "option", "organization", "rorizirodi", "player_detail", "player_list", "pvp", "palvo_text",
    "scout_contract", "shop", "sp_match", "study", "title", "town", "tryout", "uniform_number_edit", "wear"};

// The same for those of the server. It needn't have all of these files.
constexpr const char* kServerTables[] = {"message_NEGOTIATE_check", "message_CHARACTER_check", "message_check",
    "message_CLUB_EDIT_check", "message_CLUBHOUSE_check", "message_COUNTRY_check", "message_DRAMA_check", "message_GACHA_check",
    "message_GAMEDEF_check", "message_GUILD_check", "message_HEADCOACH_check", "message_INFO_URL_check", "message_ITEM_check",
    "message_LOANDEAL_check", "message_MATCH_check", "message_MISSION_check", "message_RORIZIRODI_check",
    "message_PLAYER_ABILITY_check", "message_PLAYER_check", "message_PLAYER_EXPLOSION_check", "message_PLAYER_PLAYSTYLE_check",
    "message_PLAYER_SKILL_check", "message_PRIZEPACK_check", "message_PVP_check", "message_RES_CODE_check", "message_SCOUT_check",
    "message_SHOP_check", "message_SHOPITEM_CATALOG_check", "message_SPONSER_check", "message_STADIUM_check",
    "message_TACTICS_check", "message_TOWN_check", "message_USER_FLAG_check", "message_USER_TITLE_check", "message_SKIT_check_1",
    "message_SKIT_check_2", "message_SKIT_check_3", "message_SKIT_check_4", "message_SKIT_check_5"};

// The Chinese texts of a table; none when there is no such table.
Array<Entry> clientEntries(const String& name) {
    Array<Entry> entries(0);
    auto json = files::read(files::contentFolder() + "/resources/Text/ZhTw/" + name.c_str() + ".json");
    auto table = Data::CreateFromJsonText(json.value_or(""));
    if (!table) return entries;
    for (auto& [key, text] : table->Dict()) {
        Entry entry;
        entry.key = key;
        entry.texts[ZH] = text->GetString();
        entries.add(entry);
    }
    return entries;
}

struct Builder : Page<"TextChecker"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mShowModeText, heading);
    ELEMENT(Button, mPrevServerTitleBtn, say("＜"), top, span(.2f));
    ELEMENT(Label, mShowServerTitleText, plain, top, span(.6f));
    ELEMENT(Button, mNextServerTitleBtn, say("＞"), top, span(.2f));
    ELEMENT(Node, mEntryObj);
    ELEMENT(Label, mShowKeyText, in(mEntryObj), note);
    ELEMENT(Label, mShowValueText, in(mEntryObj));
    ELEMENT(Label, mShowNumberText, in(mEntryObj), note);
    ELEMENT(Button[6], mStepBtns, bottom, span(.33f));
    ELEMENT(Button, mBackSceneBtn, text("common_close"), wayOut);
    ELEMENT(Button, mChangeModeBtn, say("Client / Server"));
};

class Scene : public Screen<Builder, View> {
    enum Mode { CLIENT, SERVER };

    void Show() override {
        Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::TraditionalChinese);
        for (int i = 0; i < mView->mStepBtns.size(); ++i) {
            int step = kSteps[i];
            mView->mStepBtns[i]->SetText(Format::text("{0:+#;-#}", step));  // with its sign
            mView->mStepBtns[i]->onClick = bind(this, [this, step] { ChangeCurrentNumber(step); });
        }
        mView->mPrevServerTitleBtn->onClick = bind(this, [this] { ChangeTitle(-1); });
        mView->mNextServerTitleBtn->onClick = bind(this, [this] { ChangeTitle(1); });
        mView->mChangeModeBtn->onClick = bind(this, &Scene::ChangeMode);
        mView->mBackSceneBtn->onClick = bind(this, &Scene::Close);
        ChangeTitle(0);
    }

    // Leads from the last index to the first, and back.
    static int wrapped(int index, int count) { return count ? (index % count + count) % count : 0; }

    void ChangeMode() {
        mMode = mMode == CLIENT ? SERVER : CLIENT;
        ChangeTitle(0);
    }

    // Goes on by so many tables, or by none, and shows the first text.
    void ChangeTitle(int step) {
        std::span<const char* const> names = kClientTables;
        if (mMode == SERVER) names = kServerTables;
        mTable[mMode] = wrapped(mTable[mMode] + step, int(names.size()));
        String name = names[size_t(mTable[mMode])];
        mEntries = mMode == SERVER ? readCheckFile(name).value_or(nullptr) : clientEntries(name);
        mView->mShowModeText->SetText(mMode == CLIENT ? "クライアントモード" : "サーバーモード");
        mView->mShowServerTitleText->SetText(name);
        mCurrentNumber = 0;
        ChangeCurrentNumber(0);
    }

    void ChangeCurrentNumber(int step) {
        mCurrentNumber = wrapped(mCurrentNumber + step, mEntries.size());
        Entry entry = mEntries.get(mCurrentNumber);
        mView->mShowKeyText->SetText(mEntries.empty() ? "文字が見当たりません" : entry.key);
        mView->mShowValueText->SetText(entry.texts[ZH]);
        mView->mShowNumberText->SetText(Format::text("{0} / {1}", mCurrentNumber, mEntries.size()));
    }

    Mode mMode = CLIENT;
    int mTable[2] = {};  // by Mode: the index of the table that is open
    Array<Entry> mEntries;
    int mCurrentNumber = 0;  // the index of the entry that is shown
};

SCREEN("Prefabs/UI/TextChecker/TextChecker", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::TextChecker
