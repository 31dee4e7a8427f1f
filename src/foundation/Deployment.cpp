#include "foundation/Deployment.h"

#include <stdexcept>

#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/PubF.h"
#include "foundation/StringCipherRSA.h"

namespace sorvane {

const RecordInfo& RecordOf(const Deployment*) {
    using R = Deployment;
    static const RecordInfo info =
        Record<R>("Deployment", {{"KeyStrings", &R::KeyStrings}, {"PassPhrase", &R::PassPhrase}, {"PublicKey", &R::PublicKey}});
    return info;
}

Deployment ReadDeployment(const std::filesystem::path& file) {
    try {
        std::optional<Deployment> deployment = FromJson<Deployment>(ReadFile(file).value_or(""));
        if (!deployment) throw std::runtime_error("the file is missing or empty");
        PubF scrambler(deployment->KeyStrings);
        if (deployment->PassPhrase.size() < 10) throw std::runtime_error("PassPhrase must have at least 10 characters");
        if (StringCipherRSA::KeySizeInBits(deployment->PublicKey) < 2048)
            throw std::runtime_error("PublicKey must have at least 2048 bits");
        return std::move(*deployment);
    } catch (const std::exception& error) {
        throw std::runtime_error("deployment settings " + file.string() + ": " + error.what());
    }
}

Deployment ReadDeployment(const std::filesystem::path& contentFolder, const std::filesystem::path& file) {
    return ReadDeployment(file.empty() ? contentFolder / "deployment/development.json" : file);
}

}  // namespace sorvane
