/*
 * Wraps the OpenSSL calls for random bytes, digests, key derivation and AES. Strings serve as byte
 * buffers, sized before the library writes into them through raw pointers. Each result code goes
 * through Check, so callers get either a finished result or a CipherError.
 */
#include "foundation/Crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

namespace sorvane {

namespace {

const unsigned char* In(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Out(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

void Check(bool succeeded, const char* what) {
    if (!succeeded) throw CipherError(what);
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    // The kind decides the length: 16 bytes for MD5, 32 for SHA-256.
    std::string digest(EVP_MD_get_size(kind), '\0');
    Check(EVP_Digest(bytes.data(), bytes.size(), Out(digest), nullptr, kind, nullptr) == 1, "the digest is not available");
    return digest;
}

std::string RunAes(std::string_view input, std::string_view key, std::string_view iv, bool encrypt) {
    // The library takes key and IV as bare pointers and reads as many bytes as the cipher needs,
    // so shorter strings would be read past their end.
    Check(key.size() == 32 && iv.size() == 16, "a key of 32 bytes and an IV of 16 are needed");
    // The context is freed on return and also when a Check below throws.
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32. Deciphering gives less than
    // it takes, so the room is enough both ways.
    std::string output(input.size() + 16, '\0');
    int length = 0, rest = 0;
    // The final step writes the last block after what the update wrote. When deciphering it also
    // checks the padding, and bad padding or an incomplete block ends in the exception.
    Check(EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, In(key), In(iv), encrypt) == 1 &&
              EVP_CipherUpdate(context.get(), Out(output), &length, In(input), static_cast<int>(input.size())) == 1 &&
              EVP_CipherFinal_ex(context.get(), Out(output) + length, &rest) == 1,
          "the cipher text does not fit the key");
    output.resize(length + rest);
    return output;
}

}  // namespace

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    Check(RAND_bytes(Out(bytes), static_cast<int>(count)) == 1, "no random bytes to be had");
    return bytes;
}

std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string DeriveKey(std::string_view passPhrase, std::string_view salt, int iterations, size_t length) {
    std::string key(length, '\0');
    // The same pass phrase, salt, iteration count and length give the same key again, so all four
    // must match between writing and reading.
    Check(PKCS5_PBKDF2_HMAC(passPhrase.data(), static_cast<int>(passPhrase.size()), In(salt), static_cast<int>(salt.size()), iterations,
                            EVP_sha1(), static_cast<int>(length), Out(key)) == 1,
          "no key can be derived");
    return key;
}

std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view iv) { return RunAes(plain, key, iv, true); }
std::string DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv) { return RunAes(cipher, key, iv, false); }

}  // namespace sorvane
