/*
 * Computes RSA as bare modular exponentiation on OpenSSL's big numbers. Both directions read their
 * numbers from the XML key through Modulus and Part and meet in Power; they differ in the
 * exponent, D or Exponent. The StringCipherRSA functions put Base64 around the byte functions, and
 * the RSA class writes a new key pair in the form that Part reads.
 */
#include "foundation/StringCipherRSA.h"

#include <openssl/bn.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

#include <memory>

#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

// One deleter for the OpenSSL types held here. BN_clear_free also wipes the number, which may be a
// private exponent.
struct Free {
    void operator()(BIGNUM* number) const { BN_clear_free(number); }
    void operator()(BN_CTX* context) const { BN_CTX_free(context); }
    void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
};
using Number = std::unique_ptr<BIGNUM, Free>;

Number FromBytes(std::string_view bytes) {
    return Number(BN_bin2bn(reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()), nullptr));
}

// BN_num_bytes counts no leading zeros, so the result may be shorter than the modulus, and the
// number 0 gives an empty text.
std::string ToBytes(const BIGNUM* number) {
    std::string bytes(BN_num_bytes(number), '\0');
    BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
    return bytes;
}

// The number in one element of a key; none when the key lacks it.
Number Part(std::string_view key, const std::string& element) {
    // The brackets belong to the search: "<D>" does not hit "<DP>" or "<DQ>".
    size_t begin = key.find("<" + element + ">"), end = key.find("</" + element + ">");
    if (begin == std::string_view::npos || end == std::string_view::npos) return nullptr;
    begin += element.size() + 2;
    // A closing tag before the opening one would make the length wrap around, so it counts as a
    // missing number.
    std::optional<std::string> bytes = begin <= end ? FromBase64(key.substr(begin, end - begin)) : std::nullopt;
    return bytes && !bytes->empty() ? FromBytes(*bytes) : nullptr;
}

Number Modulus(std::string_view key) {
    Number modulus = Part(key, "Modulus");
    // Only odd numbers are products of two large primes.
    if (!modulus || !BN_is_odd(modulus.get()) || BN_is_one(modulus.get())) throw CipherError("the RSA key is unreadable");
    return modulus;
}

std::string Power(std::string_view base, const Number& exponent, const Number& modulus) {
    std::unique_ptr<BN_CTX, Free> context(BN_CTX_new());
    Number result(BN_new());
    if (BN_mod_exp(result.get(), FromBytes(base).get(), exponent.get(), modulus.get(), context.get()) != 1)
        throw CipherError("RSA cannot be computed");
    return ToBytes(result.get());
}

}  // namespace

std::string StringCipherRSA::Encrypt(std::string_view data, std::string_view key) {
    return ToBase64(RSAPrivateEncryption::PrivateEncryption(key, data));
}

std::string StringCipherRSA::Decrypt(std::string_view data, std::string_view key) {
    std::optional<std::string> bytes = FromBase64(data);
    if (!bytes) throw CipherError("the text is no cipher text");
    std::string text = RSAPrivateEncryption::PublicDecryption(key, *bytes);
    // The result is meant as ASCII, so a byte from 0x80 on becomes "?". Whoever needs the raw
    // bytes calls PublicDecryption.
    for (char& c : text)
        if (c & 0x80) c = '?';
    return text;
}

int StringCipherRSA::KeySizeInBits(std::string_view key) { return BN_num_bits(Modulus(key).get()); }

std::string RSAPrivateEncryption::PrivateEncryption(std::string_view key, std::string_view data) {
    Number modulus = Modulus(key), exponent = Part(key, "D");
    if (!exponent) throw CipherError("Private key is not loaded");
    // Keeps the data, read as a number, below the modulus, or the way back would give only its
    // remainder. A 2048-bit key allows 256 - 6 = 250 bytes.
    int bits = BN_num_bits(modulus.get()), limit = bits / 8 - 6;
    // Compared as signed numbers, since the limit is negative for a tiny key and would turn huge
    // as an unsigned one.
    if (static_cast<int64_t>(data.size()) > limit)
        throw CipherError("Maximum data length for the current key size (" + ToText(bits) + " bits) is " + ToText(limit) +
                          " bytes (current length: " + std::to_string(data.size()) + " bytes)");
    // Makes BN_mod_exp take its constant-time path, which needs the odd modulus that Modulus
    // insists on.
    BN_set_flags(exponent.get(), BN_FLG_CONSTTIME);
    return Power(data, exponent, modulus);
}

std::string RSAPrivateEncryption::PublicDecryption(std::string_view key, std::string_view cipherData) {
    Number modulus = Modulus(key), exponent = Part(key, "Exponent");
    if (!exponent) throw CipherError("the RSA key is unreadable");
    return Power(cipherData, exponent, modulus);
}

RSA::RSA() {
    std::unique_ptr<EVP_PKEY, Free> pair(EVP_RSA_gen(2048));
    if (!pair) throw CipherError("no RSA key can be made");
    const struct {
        const char* element;
        const char* parameter;
    } parts[] = {
        {"Modulus", OSSL_PKEY_PARAM_RSA_N},
        {"Exponent", OSSL_PKEY_PARAM_RSA_E},
        {"P", OSSL_PKEY_PARAM_RSA_FACTOR1},
        {"Q", OSSL_PKEY_PARAM_RSA_FACTOR2},
        {"DP", OSSL_PKEY_PARAM_RSA_EXPONENT1},
        {"DQ", OSSL_PKEY_PARAM_RSA_EXPONENT2},
        {"InverseQ", OSSL_PKEY_PARAM_RSA_COEFFICIENT1},
        {"D", OSSL_PKEY_PARAM_RSA_D},
    };
    std::string elements;
    for (const auto& part : parts) {
        // Starting from null lets OpenSSL allocate the number; the Number below takes it over and
        // frees it.
        BIGNUM* number = nullptr;
        if (EVP_PKEY_get_bn_param(pair.get(), part.parameter, &number) != 1) throw CipherError("no RSA key can be made");
        std::string element = part.element;
        elements += "<" + element + ">" + ToBase64(ToBytes(Number(number).get())) + "</" + element + ">";
        // At this point the elements hold just Modulus and Exponent. The order of the table
        // matters: a private part placed before Exponent would end up in the public key.
        if (element == "Exponent") publicKey_ = "<RSAKeyValue>" + elements + "</RSAKeyValue>";
    }
    privateKey_ = "<RSAKeyValue>" + elements + "</RSAKeyValue>";
}

}  // namespace sorvane
