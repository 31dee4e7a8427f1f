#pragma once

#include <string>
#include <string_view>

// Raw RSA, without padding, the way round that the private key enciphers and the public key deciphers:
// so the file cipher's key and IV are wrapped. Keys are texts in the XML form
// "<RSAKeyValue><Modulus>…</Modulus><Exponent>…</Exponent>…</RSAKeyValue>" with numbers in Base64.

namespace sorvane {

namespace StringCipherRSA {

// Base64 of an ASCII text under a key that holds its private part.
std::string Encrypt(std::string_view data, std::string_view key);
std::string Decrypt(std::string_view data, std::string_view key);

// The length of a key's modulus; throws CipherError when the key is unreadable.
int KeySizeInBits(std::string_view key);

}  // namespace StringCipherRSA

namespace RSAPrivateEncryption {

// data ^ D mod Modulus, numbers as big-endian bytes without leading zeros. At most 6 bytes fewer than the
// key has.
std::string PrivateEncryption(std::string_view key, std::string_view data);
// cipherData ^ Exponent mod Modulus.
std::string PublicDecryption(std::string_view key, std::string_view cipherData);

}  // namespace RSAPrivateEncryption

// A fresh pair of 2048-bit keys.
class RSA {
public:
    RSA();

    const std::string& PrivateKey() const { return privateKey_; }
    const std::string& PublicKey() const { return publicKey_; }

    std::string Encrypt(std::string_view data) const { return StringCipherRSA::Encrypt(data, privateKey_); }
    std::string Decrypt(std::string_view data) const { return StringCipherRSA::Decrypt(data, publicKey_); }

private:
    std::string privateKey_, publicKey_;
};

}  // namespace sorvane
