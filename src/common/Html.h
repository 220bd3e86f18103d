#pragma once

#include "engine/Array.h"
#include "engine/String.h"

// What can be read on a simple page: its title, its text with the tags of our labels, and apart from that its links.
struct HtmlText {
    struct Link {
        String text, address;
    };
    String title, text;
    Array<Link> links;
};

HtmlText readHtml(std::string_view page);
String resolveLink(const String& link, const String& pageAddress);  // "" when the link is no address
