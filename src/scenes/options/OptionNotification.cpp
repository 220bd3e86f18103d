// What the device may notify the player of.
#include "api/User.h"
#include "framework/Options.h"
#include "model/open/Options.h"
#include "scenes/options/OptionScreen.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::OptionNotification {
namespace {

using Option::Manager;
using HttpRequest::User::NotificationSetRequest;

// The switches from top to bottom. The first one is for all notifications.
constexpr struct {
    // The key of the row's label. Show() puts it through T() to get the text in the player's
    // language.
    const char* name;
    // Pointers to the getter and the setter of one option, so that Show() and Save() can treat the
    // rows alike in a loop. Both must belong to the same option, or a switch would show one and
    // store another.
    int (Manager::*flag)() const;
    void (Manager::*set)(int);
} kRows[] = {
    {"option_notification_subtitle_0", &Manager::NotificationMain, &Manager::SetNotificationMain},
    {"option_notification_subtitle_1", &Manager::NotificationAction, &Manager::SetNotificationAction},
    {"option_notification_subtitle_2", &Manager::NotificationMonthlyPass, &Manager::SetNotificationMonthlyPass},
    {"option_notification_subtitle_3", &Manager::NotificationBreakthroughItem, &Manager::SetNotificationBreakthroughItem},
    {"option_notification_subtitle_4", &Manager::NotificationTransfers, &Manager::SetNotificationTransfers},
    {"option_notification_subtitle_5", &Manager::NotificationBuild, &Manager::SetNotificationBuild},
    {"option_notification_subtitle_6", &Manager::NotificationRorizirodi, &Manager::SetNotificationRorizirodi},
};
// Sizes the cells of the view and mFlags as well, so an index means the same switch in all three.
// A new row gets its cell and its flag from this, but the request in Save() names its fields by
// hand and needs a line of its own.
constexpr int kCount = int(std::size(kRows));

struct OptionNotificationCell : Component {
    ELEMENT(Label, mLblTxt, span(.5f));
    ELEMENT(Shared::TwoWaySwitch, mFlagTgls, span(.5f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("option_notification_main_title"));
    ELEMENT(Label, mDetailLblTxt, text("option_notification_sub_title"), top);
    ELEMENT(OptionNotificationCell[kCount], mDetailCells, top);
    ELEMENT(Button, mOkBtn, text("common_ok"), filled);
};

class Scene : public OptionScreen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kCount; ++i) {
            auto& cell = *mView->mDetailCells[i];
            mFlags[i] = (Manager::Instance()->*kRows[i].flag)();
            cell.mLblTxt->SetText(T(kRows[i].name));
            cell.mFlagTgls->SetOffAndOn(T("option_notification_off"), T("option_notification_on"));
            // The row is captured by value, since the loop is long over when a switch is tapped.
            cell.mFlagTgls->mOnChosen = bind(this, [this, i](int flag) { Choose(i, flag); });
        }
        mView->mOkBtn->onClick = bind(this, &Scene::Save);
        Refresh();
    }

    void Choose(int row, int flag) {
        mIsDirty = true;
        mFlags[row] = flag;
        Refresh();
    }

    // While the first switch is off, the others keep their state but can't be changed.
    void Refresh() {
        for (int i = 0; i < kCount; ++i) {
            auto& toggle = *mView->mDetailCells[i]->mFlagTgls;
            toggle.SetSide(mFlags[i]);
            // The first switch stays enabled, or it could not be turned on again. With mFlags {0,
            // 1, 1, ...} rows 1 to 6 are disabled but still show side 1, and Save() stores them as
            // 1.
            toggle.SetEnable(i == 0 || mFlags[0]);
        }
    }

    void Save() {
        mIsDirty = false;  // the options keep the change even if the server refuses it
        Manager& options = *Manager::Instance();
        for (int i = 0; i < kCount; ++i) (options.*kRows[i].set)(mFlags[i]);

        // Reads the values back from the options, so this has to come after the loop that stores
        // them. The fields go by name and not by row: the monthly pass, row 2, is sent as
        // premium_pass.
        auto request = NotificationSetRequest::Create({.main = options.NotificationMain(),
            .action = options.NotificationAction(),
            .rorizirodi = options.NotificationRorizirodi(),
            .build = options.NotificationBuild(),
            .tranfers = options.NotificationTransfers(),
            .premium_pass = options.NotificationMonthlyPass(),
            .breakthrough_item = options.NotificationBreakthroughItem()});
        // The screen is left from the callback of the job, not at the tap on the button.
        AddIndependentJob(request, [this] { Leave(); }, {.stays = true});
    }

    String question() const override { return T("option_notification_back_info"); }

    // A working copy in the order of kRows. The options themselves change in Save(), so this
    // screen has nothing to take back and doesn't override Discard().
    int mFlags[kCount] = {};
};

SCREEN("Prefabs/Option/option_notification", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionNotification
