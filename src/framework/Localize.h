#pragma once

namespace Palvo::Base::Localize {

class Manager {
public:
    static int Language();     // as the server counts them: 0 Japanese, 1 English, 3 Traditional Chinese
};

}  // namespace Palvo::Base::Localize
