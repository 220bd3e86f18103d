#pragma once

#include "engine/Array.h"
#include "engine/String.h"

// What can be read on a simple page. The text has the tags of our labels. The words of a link are in it if they stand within a
// sentence, but not if the link stands alone.
struct HtmlText {
    struct Link {
        String text, address;
    };
    String title, text;
    Array<Link> links;  // all of them
};

HtmlText readHtml(std::string_view page);
String resolveLink(const String& link, const String& pageAddress);  // "" when the link is no address
