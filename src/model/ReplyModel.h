#pragma once

#include "common/Record.h"
#include "model/ApplyReply.h"
#include "model/Model.h"

namespace Palvo {

// For a model that takes several kinds of replies: turns one into the kind that it keeps, with the fields that both kinds have.
template <class Reply>
Ref<Reply> ReplyAs(const Ref<wire::Record>& reply) {
    auto made = New<Reply>();
    copySameFields(*reply, *made);
    return made;
}

// The state of a feature as the server told it: its first reply, in which later ones replace what they bring under the same
// names. The money of later replies is shown as kLater says.
template <class Reply, Money kLater = Money::AtOnce>
class ReplyModel : public Model<ReplyModel<Reply, kLater>> {
public:
    explicit ReplyModel(const Ref<Reply>& reply) : Data(reply) { ApplyReply(record()); }
    void SetResponse(const Ref<wire::Record>& later) { Take(*later, kLater); }

    Ref<Reply> Data;

protected:
    void Take(const wire::Record& later, Money money) {
        copySameFields(later, record());
        ApplyReply(later, money);
        OnResponse();
        this->NotifyObservers();
    }
    virtual void OnResponse() {}  // works out what follows from Data

private:
    // Cast, since Reply may be only declared where this is used.
    wire::Record& record() { return *static_cast<wire::Record*>(Data.object()); }
};

}  // namespace Palvo
