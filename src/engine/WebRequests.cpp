#include "engine/WebRequests.h"

namespace sorvane {

struct WebRequests::Worker {};

WebRequests::WebRequests() : worker_(std::make_unique<Worker>()) {}
WebRequests::~WebRequests() = default;

int WebRequests::Get(const std::string&, Listener) { return 0; }
int WebRequests::Post(const std::string&, const Form&, Listener) { return 0; }

}  // namespace sorvane
