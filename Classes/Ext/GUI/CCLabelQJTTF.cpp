#include "Ext/GUI/CCLabelQJTTF.h"

#include "engine/base/Log.h"

CCLabelQJTTF* CCLabelQJTTF::create()
{
    PENDING();
    return createWith<CCLabelQJTTF>(&SystemLabel::init);
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& /*text*/)
{
    PENDING();
    return create();
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& /*text*/, float /*size*/)
{
    PENDING();
    return create();
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& /*text*/, const char* /*fontName*/, float /*size*/)
{
    PENDING();
    return create();
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& /*text*/, const char* /*fontName*/, float /*size*/,
                                   const Size& /*dimensions*/, HorizontalAlignment /*horizontal*/,
                                   VerticalAlignment /*vertical*/)
{
    PENDING();
    return create();
}

CCLabelQJTTF* CCLabelQJTTF::create(const std::string& /*text*/, const char* /*fontFile*/, float /*width*/,
                                   HorizontalAlignment /*alignment*/, const Point& /*imageOffset*/)
{
    PENDING();
    return create();
}

void CCLabelQJTTF::setFntFile(const char* /*file*/)
{
    PENDING();
}

void CCLabelQJTTF::setAlignment(HorizontalAlignment /*alignment*/)
{
    PENDING();
}

float CCLabelQJTTF::getOriginScaleX()
{
    PENDING();
    return getScaleX();
}

float CCLabelQJTTF::getOriginScaleY()
{
    PENDING();
    return getScaleY();
}
