#pragma once

#include <string>

namespace sandbox {

// What the server shows, and the file of the authority that signed it.
struct Certificate {
    std::string authority;  // path; for the client's setting "http.authority"
    std::string pem;        // certificate and key
};

// Reads it from the folder, or makes an authority and a certificate for this computer there.
Certificate certificateIn(const std::string& folder);

}  // namespace sandbox
