#pragma once

#include "engine/Object.h"
#include "engine/String.h"

#include <memory>

namespace RORUR::Http {

// A file that comes over HTTPS, into a file of our own or into memory. The main thread asks once a frame how far it is. When this
// object goes, the file is deleted, unless Keep() has been called.
class Download : public Object {
public:
    // Without a path, the file comes into memory. `language` is the one in which a web page is wanted.
    Download(const String& url, const std::string& path, const String& language = {});
    ~Download() override;
    static int Count();  // how many downloads somebody waits for

    bool IsBusy() const;
    int64_t Received() const;  // how many bytes have come
    float Progress() const;    // from 0 to 1; 0 while nobody knows the size
    // These are valid once it is no longer busy.
    String Trouble() const;    // "" when all of it is here
    bool IsUnwritten() const;  // whether the disk of this device is the trouble
    uint32_t Hash() const;     // the CRC-32 of what came
    bool Keep();               // moves the file to its path
    std::string Take();        // what has come, when it was kept in memory

private:
    struct Incoming;
    std::shared_ptr<Incoming> mIncoming;
};

}  // namespace RORUR::Http
