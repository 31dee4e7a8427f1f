/*
 * Measures the throughput of the scrambler and of the 256-bit block cipher, each beside a
 * yardstick: a plain memcpy for the scrambler and AES for the cipher. All work on one shared
 * megabyte of Base64 text, so their rates can be compared. Each benchmark prepares its key
 * schedule, frame or ciphertext first and then hands the single operation to Measure, which does
 * the looping and the counting.
 */
#include <benchmark/benchmark.h>

#include <cstring>

#include "../../tests/Project.h"
#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/Deployment.h"
#include "foundation/PubF.h"
#include "foundation/Rijndael256.h"

namespace sorvane {

namespace {

constexpr size_t kSize = 1 << 20;

// Runs an operation on a megabyte over and over.
template <class Operation>
void Measure(benchmark::State& state, Operation operation) {
    // DoNotOptimize takes the result, so the compiler can't drop an operation whose output nobody
    // reads.
    for (auto _ : state) benchmark::DoNotOptimize(operation());
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * kSize));
}

const std::string& Message() {
    // Base64 turns 3 bytes into 4 characters: 786432 random bytes give exactly 1048576 characters,
    // which is kSize, with no padding. LimitMemcpy relies on this when it copies kSize bytes out
    // of the text.
    static const std::string text = ToBase64(RandomBytes(kSize / 4 * 3));
    return text;
}

const PubF& Scrambler() {
    static const PubF scrambler(ReadDeployment(InProject("content/deployment/development.json")).KeyStrings);
    return scrambler;
}

// The order matters: kShortIV is cut from kIV, which has to be filled before it. AES has blocks of
// 16 bytes and so takes half of the 32.
const std::string kKey = RandomBytes(32), kIV = RandomBytes(32), kShortIV = kIV.substr(0, 16);

// ---- scrambler: aim 200 MB/s ----

void LimitMemcpy(benchmark::State& state) {
    std::string copy(kSize, '\0');
    Measure(state, [&] { return std::memcpy(copy.data(), Message().data(), kSize); });
}
void Scramble(benchmark::State& state) {
    Measure(state, [] { return Scrambler().EncodeStr(Message()); });
}
void Unscramble(benchmark::State& state) {
    std::string frame = Scrambler().EncodeStr(Message());
    Measure(state, [&] { return Scrambler().DecodeStr(frame); });
}

// ---- cipher with blocks of 256 bits: aim 100 MB/s ----

void LimitAesEncrypt(benchmark::State& state) {
    Measure(state, [] { return EncryptAes(Message(), kKey, kShortIV); });
}
void Rijndael256Encrypt(benchmark::State& state) {
    Rijndael256 cipher(kKey, kIV);
    Measure(state, [&] { return cipher.Encrypt(Message()); });
}
void LimitAesDecrypt(benchmark::State& state) {
    std::string text = EncryptAes(Message(), kKey, kShortIV);
    Measure(state, [&] { return DecryptAes(text, kKey, kShortIV); });
}
void Rijndael256Decrypt(benchmark::State& state) {
    Rijndael256 cipher(kKey, kIV);
    std::string text = cipher.Encrypt(Message());
    Measure(state, [&] { return cipher.Decrypt(text); });
}

BENCHMARK(LimitMemcpy);
BENCHMARK(Scramble);
BENCHMARK(Unscramble);
BENCHMARK(LimitAesEncrypt);
BENCHMARK(Rijndael256Encrypt);
BENCHMARK(LimitAesDecrypt);
BENCHMARK(Rijndael256Decrypt);

}  // namespace

}  // namespace sorvane
