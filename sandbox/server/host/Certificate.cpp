#include "sandbox/server/host/Certificate.h"

#include "engine/Files.h"

#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>

namespace sandbox {
namespace {

// A certificate is valid at all times, since the computer's clock may be put right while the game runs.
constexpr const char *kFirstMoment = "19700101000000Z", *kLastMoment = "99991231235959Z";
constexpr int kAtTheEnd = -1;  // where the library adds a name or an extension

struct Freed {
    void operator()(BIO* p) const { BIO_free(p); }
    void operator()(EVP_PKEY* p) const { EVP_PKEY_free(p); }
    void operator()(X509* p) const { X509_free(p); }
    void operator()(X509_EXTENSION* p) const { X509_EXTENSION_free(p); }
};
template <class T>
using Owned = std::unique_ptr<T, Freed>;

void need(bool good, const char* what) {
    if (good) return;
    throw std::runtime_error(std::string("no certificate: ") + what + ": " + ERR_error_string(ERR_get_error(), nullptr));
}

template <class F>
std::string pem(F write) {
    Owned<BIO> memory(BIO_new(BIO_s_mem()));
    need(write(memory.get()) == 1, "writing");
    char* data = nullptr;
    long size = BIO_get_mem_data(memory.get(), &data);
    return std::string(data, size_t(size));
}
std::string pem(X509* certificate) {
    return pem([&](BIO* to) { return PEM_write_bio_X509(to, certificate); });
}
// Writes the key without a password, which the last arguments could give.
std::string pem(EVP_PKEY* key) {
    return pem([&](BIO* to) { return PEM_write_bio_PrivateKey(to, key, nullptr, nullptr, 0, nullptr, nullptr); });
}

void extend(X509* certificate, int kind, const char* value) {
    Owned<X509_EXTENSION> extension(X509V3_EXT_conf_nid(nullptr, nullptr, kind, value));
    need(extension && X509_add_ext(certificate, extension.get(), kAtTheEnd) == 1, value);
}

Owned<X509> newCertificate(const char* name, EVP_PKEY* key) {
    Owned<X509> made(X509_new());
    uint8_t serial[8];
    need(RAND_bytes(serial, sizeof serial) == 1, "a number");
    std::unique_ptr<BIGNUM, void (*)(BIGNUM*)> number(BN_bin2bn(serial, sizeof serial, nullptr), BN_free);
    BN_to_ASN1_INTEGER(number.get(), X509_get_serialNumber(made.get()));

    X509_set_version(made.get(), 2);  // which stands for version 3
    ASN1_TIME_set_string_X509(X509_getm_notBefore(made.get()), kFirstMoment);
    ASN1_TIME_set_string_X509(X509_getm_notAfter(made.get()), kLastMoment);
    X509_set_pubkey(made.get(), key);

    auto text = reinterpret_cast<const unsigned char*>(name);
    constexpr int kWholeText = -1, kOwnEntry = 0;
    X509_NAME_add_entry_by_txt(X509_get_subject_name(made.get()), "CN", MBSTRING_UTF8, text, kWholeText, kAtTheEnd, kOwnEntry);
    return made;
}

void sign(X509* certificate, X509* issuer, EVP_PKEY* key) {
    X509_set_issuer_name(certificate, X509_get_subject_name(issuer));
    need(X509_sign(certificate, key, EVP_sha256()) > 0, "signing");
}

// The authority's key is forgotten at once, so that nobody can ever sign another certificate with it.
void writeNewCertificate(const std::string& folder) {
    Owned<EVP_PKEY> authorityKey(EVP_EC_gen("P-256"));
    Owned<EVP_PKEY> key(EVP_EC_gen("P-256"));
    need(authorityKey && key, "keys");

    // The authority signs itself, and then the server.
    auto authority = newCertificate("Local game server's authority", authorityKey.get());
    extend(authority.get(), NID_basic_constraints, "critical,CA:TRUE,pathlen:0");
    extend(authority.get(), NID_key_usage, "critical,keyCertSign");
    sign(authority.get(), authority.get(), authorityKey.get());
    auto server = newCertificate("Local game server", key.get());
    extend(server.get(), NID_subject_alt_name, "IP:127.0.0.1,DNS:localhost");
    sign(server.get(), authority.get(), authorityKey.get());

    bool good = files::writeSealed(folder + "/authority.pem", pem(authority.get())) &&
                files::writeSealed(folder + "/server.pem", pem(server.get()) + pem(key.get()));
    if (!good) throw std::runtime_error("no certificate: cannot write to " + folder);
}

Owned<BIO> readerOf(const std::string& text) { return Owned<BIO>(BIO_new_mem_buf(text.data(), int(text.size()))); }

Owned<X509> certificateOf(const std::string& text) {
    return Owned<X509>(PEM_read_bio_X509(readerOf(text).get(), nullptr, nullptr, nullptr));
}

bool isValidBy(X509* certificate, X509* authority) {
    return X509_cmp_current_time(X509_get0_notBefore(certificate)) < 0 &&
           X509_cmp_current_time(X509_get0_notAfter(certificate)) > 0 &&
           X509_verify(certificate, X509_get0_pubkey(authority)) == 1;
}

// Key, certificate and authority are whole and belong together.
bool isGood(const Certificate& found) {
    Owned<X509> server = certificateOf(found.pem);
    Owned<X509> authority = certificateOf(files::read(found.authority).value_or(""));  // the seal behind it is skipped
    Owned<EVP_PKEY> key(PEM_read_bio_PrivateKey(readerOf(found.pem).get(), nullptr, nullptr, nullptr));
    bool good = server && authority && key && X509_check_private_key(server.get(), key.get()) == 1 &&
                isValidBy(server.get(), authority.get()) && isValidBy(authority.get(), authority.get());
    ERR_clear_error();  // or the next use of the library would find what has failed here
    return good;
}

}  // namespace

Certificate certificateIn(const std::string& folder) {
    std::string authority = folder + "/authority.pem";
    files::Sealed server = files::readSealed(folder + "/server.pem");
    // isGood() doesn't find every damage that makes the client refuse a certificate, but the check sums do.
    bool areWhole = server.isWhole && files::readSealed(authority).isWhole;
    if (areWhole && isGood({authority, server.text})) return {authority, server.text};

    writeNewCertificate(folder);
    return {authority, files::readSealed(folder + "/server.pem").text};
}

}  // namespace sandbox
