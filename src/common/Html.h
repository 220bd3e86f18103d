#pragma once

#include "engine/Array.h"
#include "engine/String.h"

// What can be read on a simple page. The text has the tags of our labels, and of the links only those within a sentence.
struct HtmlText {
    struct Link {
        String text, address;
    };
    String title, text;
    Array<Link> links;
};

HtmlText readHtml(std::string_view page);
String resolveLink(const String& link, const String& pageAddress);  // "" when the link is no address
