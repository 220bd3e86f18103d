#include "shell/Share.h"

#include "engine/Log.h"
#include "engine/T.h"
#include "engine/device/Services.h"
#include "model/open/Dialog.h"
#include "shell/Toast.h"

namespace Palvo::Base {

using engine::Device, engine::OutsideUser, engine::SocialNetwork;

void SocialShare::Share(const String& message, const String& url) {
    String text = url.empty() ? message : message + "\n" + url;
    if (!Device::get().share(text) && Device::get().copy(text)) Toast::Show(T("share_copied"));
}

namespace Twitter {
namespace {

struct Post : Object {
    Callback<bool> onDone;
    String text, picture;
    Array<String> tags;

    void send(const OutsideUser& user);
    void finish(const SocialNetwork::Answer& answer);
};

constexpr int kLoginExpired = 89;  // an error code of the social network

SocialNetwork* network() { return Device::get().socialNetwork(); }

void Post::send(const OutsideUser& user) {
    if (user.id.empty()) return onDone(false);
    String address = picture.empty() ? String() : "file://" + picture;
    network()->post(
        user, text, tags, address, unbound([post = Ref<Post>(this)](SocialNetwork::Answer answer) { post->finish(answer); }));
}

// After a failure the next post logs in anew. If the login had only expired, that mends it, and no message is needed.
void Post::finish(const SocialNetwork::Answer& answer) {
    bool isCancelled = !answer.isSent && !answer.error;
    if (answer.isSent || isCancelled) return onDone(answer.isSent);
    logInfo("Tweet Failed, ", answer.error, " Error Code, ", answer.code);
    network()->logOut();
    if (answer.code == kLoginExpired) return onDone(false);
    Scenes::Dialog::ArgumentType13(T("twitter_error_dialog_text"), unbound([done = onDone] { done(false); }))->AddScene();
}

// Without a network to post to, the player at least gets the picture.
void keep(const String& picture) {
    String kept = picture.empty() ? String() : Device::get().keepPicture(picture);
    String name = kept.substr(kept.lastIndexOf("/") + 1);
    Toast::Show(kept ? T("share_picture_kept", name) : T("share_no_network"));
}

}  // namespace

void Tweet::Execute(
    const Callback<bool>& onDone, const String& defaultMessage, const Array<String>& hashTags, const String& ssfilePath) {
    if (!network()) {
        keep(ssfilePath);
        return onDone(false);
    }
    auto post = New<Post>();
    post->onDone = onDone;
    post->text = defaultMessage;
    post->picture = ssfilePath;
    post->tags = hashTags;
    network()->logIn(unbound([post](OutsideUser user) { post->send(user); }));
}

}  // namespace Twitter
}  // namespace Palvo::Base
