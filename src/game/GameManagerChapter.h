#pragma once

#include "engine/Ref.h"
#include "foundation/Callback.h"

namespace sorvane {

enum class APIError : int32_t;
enum class APIRequestFunc : int32_t;

// How a request ends that failed.
using Fail = Then<APIRequestFunc, APIError>;
using FailText = Then<const std::string&>;

}  // namespace sorvane
