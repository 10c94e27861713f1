/*
 * Makes a throwaway authority and a server certificate for one host, either sound or with one
 * chosen flaw, so that a client's checks can be tried. Each Holder pairs a fresh key with its
 * certificate and is of use once something has signed it.
 */
#include "standins/http/Certificate.h"

#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

namespace Orvane {
namespace {

constexpr long k_day = 24 * 60 * 60;

struct Holder {
    std::shared_ptr<EVP_PKEY> Key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    std::shared_ptr<X509> Card{X509_new(), X509_free};

    Holder(const std::string& name, int extension, const std::string& value, long secondsLeft) {
        X509* card = Card.get();
        X509_set_version(card, X509_VERSION_3);
        ASN1_INTEGER_set(X509_get_serialNumber(card), 1);
        // Two days back, so that even an expired certificate has a start before its end: it was
        // valid from two days ago until one day ago.
        X509_gmtime_adj(X509_getm_notBefore(card), -2 * k_day);
        X509_gmtime_adj(X509_getm_notAfter(card), secondsLeft);
        X509_set_pubkey(card, Key.get());
        X509_NAME_add_entry_by_txt(X509_get_subject_name(card), "CN", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
        X509_EXTENSION* entry = X509V3_EXT_conf_nid(nullptr, nullptr, extension, value.c_str());
        X509_add_ext(card, entry, -1);
        X509_EXTENSION_free(entry);
    }

    void Sign(const Holder& other) const {
        // The signature covers the issuer's name, so that has to be set first. A holder may sign
        // itself.
        X509_set_issuer_name(other.Card.get(), X509_get_subject_name(Card.get()));
        X509_sign(other.Card.get(), Key.get(), EVP_sha256());
    }

    std::string Pem() const {
        const std::shared_ptr<BIO> text(BIO_new(BIO_s_mem()), BIO_free);
        PEM_write_bio_X509(text.get(), Card.get());
        char* bytes = nullptr;
        const auto length = static_cast<size_t>(BIO_get_mem_data(text.get(), &bytes));
        // The bytes belong to the BIO, so they are copied before it is freed.
        return {bytes, length};
    }
};

}  // namespace

ServerTls IssueCertificate(Certificate kind, const std::string& host) {
    if (kind == Certificate::None) return {};

    const Holder authority("Authority of " + host, NID_basic_constraints, "critical,CA:TRUE", k_day);
    authority.Sign(authority);
    const std::string name = kind == Certificate::OfAnotherHost ? "another.example.org" : host;
    const Holder server(name, NID_subject_alt_name, "DNS:" + name, kind == Certificate::Expired ? -k_day : k_day);
    (kind == Certificate::SelfSigned ? server : authority).Sign(server);

    const std::shared_ptr<SSL_CTX> context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    // The context takes its own references, so certificate and key outlive the holders.
    SSL_CTX_use_certificate(context.get(), server.Card.get());
    SSL_CTX_use_PrivateKey(context.get(), server.Key.get());
    return {context, authority.Pem()};
}

}  // namespace Orvane
