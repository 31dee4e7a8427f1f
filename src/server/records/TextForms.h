#pragma once

#include "foundation/Record.h"

// The forms in which some members of the server's records travel. Lists of members name them.
namespace sorvane {

// A name, as the hexadecimal values of its UTF-8 bytes. A text in any other form is read as it stands.
const TextForm& NameForm();
// A list of items, as one item text.
const TextForm& ItemListForm();

}  // namespace sorvane
