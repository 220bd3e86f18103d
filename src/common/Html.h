#pragma once

#include "engine/String.h"

// What can be read on a simple page: its title, and its text with the tags of our labels.
struct HtmlText {
    String title, text;
};

HtmlText readHtml(std::string_view page);
