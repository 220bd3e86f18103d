#include "sandbox/master/Master.h"

#include "engine/Files.h"
#include "sandbox/master/Rows.h"

namespace sandbox {

using namespace Palvo::HttpRequest::Common;

static const std::string kFolder = "sandbox/master";

Master::Master()
    : c1(New<SSvBaseDataCategory1>()),
      c2(New<SSvBaseDataCategory2>()),
      c3(New<SSvBaseDataCategory3>()),
      c4(New<SSvBaseDataCategory4>()),
      c5(New<SSvBaseDataCategory5>()) {
    std::vector<wire::Record*> documents = {c1.get(), c2.get(), c3.get(), c4.get(), c5.get()};
    for (auto& name : files::list(kFolder))
        if (name.endsWith(".rows")) readRows(kFolder + "/" + std::string(name), documents);
    addComputed(*this);
}

Ref<Palvo::HttpRequest::SSvPrize> prizeOf(int type, int id, int num) {
    auto prize = New<Palvo::HttpRequest::SSvPrize>();
    prize->type = type;
    prize->id = id;
    prize->num = num;
    return prize;
}

}  // namespace sandbox
