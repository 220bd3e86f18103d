#pragma once

#include <string>

namespace sandbox {

// The certificate that the server shows, and the file of the authority that has signed it.
struct Certificate {
    std::string authority;  // the path of that file, for the client's setting "http.authority"
    std::string pem;        // the certificate and its key
};

// The certificate that lies in the folder. If there is none, or a damaged one, makes one for this computer first.
Certificate certificateIn(const std::string& folder);

}  // namespace sandbox
