/*
 * Makes texts in the platform's font through the same create() forms as the bitmap-font label, so
 * that CCLabelQJ can hold either kind. The forms that take a text lead to one SystemLabel setup,
 * and what a form leaves out is filled in here, such as size 30 and empty dimensions.
 */
#include "Ext/GUI/CCLabelQJTTF.h"

static constexpr float defaultSize = 30;

CCLabelQJTTF* CCLabelQJTTF::create()
{
    return createWith<CCLabelQJTTF>(&CCLabelQJTTF::init);
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& text)
{
    return create(text, defaultSize);
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& text, float size)
{
    return create(text, "", size, {}, HorizontalAlignment::center, VerticalAlignment::top);
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& text, const char* /*fontName*/, float size)
{
    return create(text, size);
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& text, const char* fontName, float size,
                                   const Size& dimensions, HorizontalAlignment horizontal,
                                   VerticalAlignment vertical)
{
    // A null name becomes an empty one, since a std::string can't be made from null.
    return createWith<CCLabelQJTTF>(&SystemLabel::initWithString, text, fontName ? fontName : "", size,
                                    dimensions, horizontal, vertical);
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& text, const char* /*fontFile*/, float /*width*/,
                                   HorizontalAlignment alignment, const Point& /*imageOffset*/)
{
    // The label starts at size 30 with empty dimensions whatever width is given, so a width has to
    // be set afterwards with setDimensions().
    return create(text, "", defaultSize, {}, alignment, VerticalAlignment::center);
}

bool CCLabelQJTTF::init()
{
    return initWithString("", "", defaultSize, {}, HorizontalAlignment::left, VerticalAlignment::top);
}
