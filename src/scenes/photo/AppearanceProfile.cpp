#include "scenes/photo/AppearanceProfile.h"

#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"

namespace Palvo::Scenes::RorizIrodi {

using namespace engine::kit;
using namespace HttpRequest;

constexpr int kLongestName = 20, kLongestShortName = 10;

// Lets the user type one of the player's names: into this field, once he has tapped `change`.
static void offerName(
    InputField& field, Button& change, int longest, const Ref<SSvPlayerDetail>& player, String SSvPlayerDetail::*name) {
    auto setEditing = [field = Handle<InputField>(&field), change = Handle<Button>(&change)](bool isEdited) {
        field->SetInteractable(isEdited);
        change->SetInteractable(!isEdited);
        if (isEdited) field->Focus();
    };
    field.opener = &change;  // while the field is closed, a tap on it counts as one on the button
    field.characterLimit = longest;
    field.SetColors({.disabled = kWhite});  // the name is easy to read also while it can't be changed
    field.onValueChanged = unbound([player, name](const String& text) { (*player).*name = text; });
    String known = (*player).*name;
    field.SetText(known ? known : String(""));
    field.onEndEdit = unbound([setEditing] { setEditing(false); });
    change.onClick = unbound([setEditing] { setEditing(true); });
    setEditing(false);
}

void AppearanceProfile::Build(const Ref<SSvPlayerDetail>& player) {
    offerName(*mInputFieldName, *mBtnChangeName, kLongestName, player, &SSvPlayerDetail::name);
    offerName(*mInputFieldShortName, *mBtnChangeShortName, kLongestShortName, player, &SSvPlayerDetail::s_name);

    mBtnChangeNationalityName->onClick = bind(this, [this] { OnClickedChangeNationalityCallback(); });
    mNationalFlag->SetFlag(player->country);
    mNationText->SetText(GetCountryNameShort(player->country));
}

void AppearanceComfirm::Show(const SSvPlayerDetail& player) {
    mName->SetText(player.name ? player.name : String(""));
    mNationalFlag->SetFlag(player.country);
    mNationName->SetText(GetCountryNameShort(player.country));
}

// ---- Looks

void AppearanceProfile::Dress() {
    column(card(node()), {.top = 20, .bottom = 24, .x = 24}, 10);

    // Below its caption, a line has what stands `before`, then what takes the free room, and last the button.
    auto addLine = [&](const engine::ElementBase& caption, const engine::ElementBase& button, const auto& wide,
                       const auto&... before) {
        Node& title = row(box(node()));
        room(title, {.width = 300, .height = 40, .growX = 1});
        put(title, caption);
        say(caption, 24, kFaint, kLeft);
        room(*caption.node(), {.width = 300, .height = 40, .growX = 1});

        Node& line = row(box(node()));
        room(line, {.width = 300, .height = kControl, .growX = 1});
        put(line, before..., wide, button);
        room(*wide.node(), {.width = 200, .height = kControl, .growX = 1});
        sized(button, 170, 72);
    };

    addLine(mTextName, mBtnChangeName, mInputFieldName);
    addLine(mTextShortName, mBtnChangeShortName, mInputFieldShortName);
    addLine(mTextNationalityName, mBtnChangeNationalityName, mNationText, mNationalFlag);
    sized(mNationalFlag, 96, 64);
    say(mNationText, 30, kInk, kLeft);
}

void AppearanceComfirm::Dress() {
    column(plate(node()), {.top = 12, .bottom = 16, .x = 20});
    put(node(), mName);
    shout(mName, 52);
    room(*mName.node(), {.width = 300, .height = 70, .growX = 1});

    Node& nation = row(box(node()));
    put(nation, mNationalFlag, mNationName);
    sized(mNationalFlag, 72, 48);
    say(mNationName, 28, kWhite, kLeft);
    sized(mNationName, 200, 48);
}

}  // namespace Palvo::Scenes::RorizIrodi
