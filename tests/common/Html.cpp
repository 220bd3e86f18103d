/*
 * Checks that readHtml extracts the title and turns the body into label text, with headings in
 * bold, list items dotted, scripts dropped and broken tags cut off.
 */
#include "common/Html.h"

#include <gtest/gtest.h>

TEST(Html, isReadAsTheTextOfALabel) {
    auto page = readHtml(
        "<html><head><title>Terms &amp; more</title><style>p{}</style></head><body>\n <h2>A</h2>\n<p>one  two<br>\n three</p>"
        "<script>x</script><ul><li>é</li><li>利用<b>規約</b></li></ul>\n</body></html>");
    EXPECT_EQ(page.title, "Terms & more");
    EXPECT_EQ(page.text, "<b>A</b>\n\none two\nthree\n\n・é\n・利用<b>規約</b>");
    EXPECT_EQ(readHtml("plain <broken").text, "plain");
    EXPECT_EQ(readHtml("").text, "");
}
