#pragma once

#include <string>

namespace sandbox {

// The certificate that the server shows, and the file of the authority that has signed it.
struct Certificate {
    std::string authority;  // the path of that file, for the client's setting "http.authority"
    std::string pem;        // the certificate and its key
};

// Reads it from the folder, or makes an authority and a certificate for this computer there.
Certificate certificateIn(const std::string& folder);

}  // namespace sandbox
