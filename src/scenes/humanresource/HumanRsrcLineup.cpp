// Lists the players or managers whom a scout can find.
#include "api/Gacha.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "engine/ui/Kit.h"
#include "engine/ui/ListView.h"
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "model/open/HumanResource.h"
#include "scenes/gacha/DetailWidgets.h"
#include "scenes/humanresource/Note.h"
#include "shell/scene/Screen.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::HumanRsrcLineup {
namespace {

using HttpRequest::SSvGachaLineupPlayer;

// One cell can show either a player or a manager. It holds both cards, and Fill turns on the one
// that suits the entry.
struct ViewItem : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mPlayer);
    ELEMENT(ManagerDetailShield, mManager);
    void Dress() override { engine::kit::column(node()); }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Gacha::Detail::TitledBanner, mBanner, top, tall(180));
    ELEMENT(List<ViewItem>, mScrollList, text("human_rsrc_lineup_none"), columns(4), tall(600), icon("user"));
    ELEMENT(Note, mNote, bottom);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Without a banner the whole strip is hidden, and its picture, title and tap are left
        // unset.
        mView->mBanner->SetActive(bool(mBuilder->mBanner));
        if (auto banner = mBuilder->mBanner)
            mView->mBanner->Set(banner->image + ".png", mBuilder->mTitle, T("gacha_label_contents_list"),
                unbound([banner] { Shared::DestinationUtil::ExecActType(*banner); }));
        mView->mScrollList.Show(mBuilder->mLineupList, bind(this, &Scene::Fill));
        // OpenPlayer writes both values. They are kept in the builder, so they are still there
        // when this page is shown again.
        mView->mScrollList->Keep(mBuilder->mPlace, mBuilder->mLastShown);
        mView->mNote->SetContext(mBuilder->mNote);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    // A player goes before a manager if an entry has both, and an entry with neither shows no
    // card. Both cards are switched on each call, so a cell that is filled again keeps nothing of
    // its former entry.
    void Fill(ViewItem& item, SSvGachaLineupPlayer& entry) {
        item.mPlayer->SetActive(bool(entry.player));
        item.mManager->SetActive(!entry.player && entry.headcoach);
        if (entry.player) {
            item.mPlayer->PopulateData(entry.player);
            SetSignAndTap(*item.mPlayer, entry, bind(this, [this, player = entry.player] { OpenPlayer(player); }));
        } else if (entry.headcoach) {
            // The card and the detail page take a ClManagerData, so the entry's coach is wrapped
            // once and both share the object.
            auto manager = New<ClManagerData>(entry.headcoach);
            item.mManager->PopulateData(manager);
            SetSignAndTap(*item.mManager, entry, unbound([manager] { Open::Detail(manager); }));
        }
    }

    // Tap and long press open the same page. Only the value 1 counts as new.
    static void SetSignAndTap(Common::UI::DetailShield& card, const SSvGachaLineupPlayer& entry, const Callback<>& open) {
        card.SetIsNew(entry.is_new == 1);
        card.mOnClick = open;
        card.mOnLongPress = open;
    }

    void OpenPlayer(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player) {
        auto hub = New<AthleteDevelopmentTop2pt2::DetailDisplayBuilder>();
        hub->mPlayerDetailDisp = player;
        hub->mUniformSettingGroup.mDefault = UniformSetting::Home(player);

        // The user can page through all players. Managers are left out, so a player's place differs from that of his entry.
        auto playerOfEntry = mBuilder->mLineupList.map([](auto& entry) { return entry->player; });
        // For the entries A, a manager, B, playerOfEntry is A, null, B and players is A, B. The
        // nulls keep the places of the list, while the detail page gets the list without them.
        auto players = playerOfEntry.where([](auto& one) { return bool(one); });
        hub->mPlayerDetailDispList = players;

        // When the user comes back, the list stays where it was, or goes to the player to whom he has paged on.
        int tapped = playerOfEntry.indexOf(player);
        // The place counts managers too, as the scroll list does: B in the example above gives 2,
        // not 1.
        mBuilder->mPlace->item = tapped;
        mBuilder->mLastShown = tapped;
        // Paging changes mLastShown alone, while mPlace keeps the tapped entry. In the example,
        // paging to place 1 finds B and stores 2. The callback holds the builder and both arrays,
        // not the scene.
        hub->mOnSwitchDisp = unbound([lineup = mBuilder, playerOfEntry, players](
                                         int place) { lineup->mLastShown = playerOfEntry.indexOf(players[place]); });
        hub->ChangeScene();
    }

    // The opener's callback runs first, before the base class leaves the page.
    void OnBack2PreviousScene() override {
        mBuilder->mBackSceneCb();
        Screen::OnBack2PreviousScene();
    }
};

SCREEN("Prefabs/HumanResources/win_content_list")

}  // namespace
}  // namespace Palvo::Scenes::HumanRsrcLineup
