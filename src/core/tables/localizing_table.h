#pragma once

#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum {

/// A row of the text table "table/Text", whose fields are separated by "|".
struct LocalizingT {
    int index = 0;
    std::string kor, eng, ja, zh_TW, zh_CN, de, fr, ru, hi, pl;

    // The columns, in their order.
    FIELDS(LocalizingT, index, kor, eng, ja, zh_TW, zh_CN, de, fr, ru, hi, pl);

    /// Has no column.
    std::string ar;
};

namespace CustomLocalization {

/// Reads "table/Text" up to its first empty line. A faulty line is logged and ends the table.
std::vector<LocalizingT> Load_LocalizingTable();

} // namespace CustomLocalization

} // namespace plum
