#pragma once

#include "api/BaseData.h"
#include "api/Prize.h"

#include <array>
#include <string>

namespace sandbox {

// The five documents of master data, made from the tables in this folder and from what follows by rule. Include
// "api/MasterItem.h" and its like for the rows.
class Master {
public:
    Master();

    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory1> c1;
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory2> c2;
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory3> c3;
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory4> c4;
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory5> c5;

    std::array<const wire::Record*, 5> documents() const { return {c1.get(), c2.get(), c3.get(), c4.get(), c5.get()}; }
};

Ref<Palvo::HttpRequest::SSvPrize> prizeOf(int type, int id, int num);

// Adds the tables and columns that follow by rule: levels, costs, grades, and places on the pitch.
void addComputed(Master& master);

}  // namespace sandbox
