/*
 * Has the shell's Java renderer draw a rich text and collects what it sends back.
 * getBitmapFromJavaShadowStroke clears the members and calls Java, which answers during that call
 * through the native functions at the end: size and pixels, link rectangles and padding. The
 * results stand only until the next call, so the caller has to copy or take them before. Nothing
 * locks the shared receiver, so two calls must not overlap.
 */
#include "Ext/GUI/CCRichLabel/CLBitmapDC.h"

#include "Ext/GUI/CCRichLabel/ccRichFontDefinition.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "engine/platform/JavaBridge.h"

namespace
{
constexpr int largestSide = 0xffff;

/** Vertical in the upper four bits, horizontal in the lower ones; 0 for what the shell does not know. */
int alignmentCode(const ccRichFontDefinition& definition)
{
    // Centred text at the top gives 0x10 | 3, which is 0x13.
    const int horizontal = definition.m_alignment == HorizontalAlignment::left     ? 1
                           : definition.m_alignment == HorizontalAlignment::center ? 3
                                                                                   : 2;
    switch (definition.m_vertAlignment)
    {
    case VerticalAlignment::top:
        return 0x10 | horizontal;
    case VerticalAlignment::center:
        return 0x30 | horizontal;
    case VerticalAlignment::bottom:
        return 0x20 | horizontal;
    }
    // No valid code is 0, as each has a vertical part, so the caller can take 0 as a refusal.
    return 0;
}

/** The shell looks packaged files up by their place among the assets. */
std::string fontPath(const std::string& name)
{
    constexpr std::string_view assets = "assets/";
    // A full path "assets/fonts/a.ttf" becomes "fonts/a.ttf"; a path elsewhere goes out unchanged.
    const std::string path = CCFileUtils::shared()->getFullPath(name);
    return path.starts_with(assets) ? path.substr(assets.size()) : path;
}
} // namespace

CLBitmapDC* CLBitmapDC::sharedCLBitmapDC()
{
    // The native functions are static on the Java side and get no object, so they need one known
    // place to write to.
    static CLBitmapDC receiver;
    return &receiver;
}

// Has to be called on the shared receiver, because the native functions write there and not to the
// object that asked.
bool CLBitmapDC::getBitmapFromJavaShadowStroke(const std::string& text,
                                               const ccRichFontDefinition& definition, bool sizeOnly)
{
    // Checked before the members are cleared, so a refused alignment leaves the previous results
    // standing, while a call that fails later has already wiped them.
    const int alignment = alignmentCode(definition);
    EXPECT_THAT_OR_LOG(alignment, "Not supported alignment format!");
    if (!alignment)
        return false;
    *this = {};
    // The Java method takes the shadow and stroke values whatever the flags say; those of an
    // effect that is off go out as 0.
    const bool shadow = definition.m_shadowEnabled;
    const bool stroke = definition.m_strokeEnabled;
    const Color3B& fill = definition.m_fontFillColor;
    const Color3B line = stroke ? definition.m_strokeColor : Color3B{0, 0, 0};
    constexpr float whole = 255;
    // The arguments must keep the order and types of the signature string. Font size and
    // dimensions lose their fractions, so 12.8 goes out as 12, and colours go from 0 to 1. The
    // definition counts the shadow's height upwards, so 2 is sent as -2.
    const bool called = JavaBridge::tryRun(
        {"org/glintbox/lib/CCImage_richlabel", "createRichLabelBitmap",
         "(Ljava/lang/String;Ljava/lang/String;IFFFIIIZFFIFZFFFFFZ)V"},
        text, fontPath(definition.m_fontName), static_cast<int>(definition.m_fontSize), fill.r / whole,
        fill.g / whole, fill.b / whole, alignment, static_cast<int>(definition.m_dimensions.width),
        static_cast<int>(definition.m_dimensions.height), shadow,
        shadow ? definition.m_shadowOffset.width : 0, shadow ? -definition.m_shadowOffset.height : 0,
        shadow ? definition.m_shadowColor : 0, shadow ? definition.m_shadowBlur : 0, stroke, line.r / whole,
        line.g / whole, line.b / whole, stroke ? definition.m_strokeSize : 0,
        Director::shared()->getContentScaleFactor(), sizeOnly);
    if (!called)
        LOG_WARN("%s %d: error to get methodInfo", __FILE__, __LINE__);
    return called;
}

// Called by the shell's renderer while the core waits for it.
extern "C"
{
    JNIEXPORT void JNICALL Java_org_glintbox_lib_CCImage_1richlabel_nativeResetBitmapDC(JNIEnv*, jclass)
    {
        *CLBitmapDC::sharedCLBitmapDC() = {};
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_CCImage_1richlabel_nativeInitBitmapDC(JNIEnv* env, jclass,
                                                                                       jint width,
                                                                                       jint height,
                                                                                       jbyteArray pixels)
    {
        // A side out of range changes nothing, which after the clearing at the start of the call
        // means an empty result.
        if (width < 0 || height < 0 || width > largestSide || height > largestSide)
            return;
        CLBitmapDC* receiver = CLBitmapDC::sharedCLBitmapDC();
        receiver->m_width = width;
        receiver->m_height = height;
        const size_t length = 4 * static_cast<size_t>(width) * static_cast<size_t>(height);
        // The size is already stored here, so a call without pixels, as for size-only, still
        // delivers it.
        if (!pixels || static_cast<size_t>(env->GetArrayLength(pixels)) < length)
            return;
        receiver->m_data.resize(length);
        // The cast can't overflow, as the length is no more than that of the Java array.
        env->GetByteArrayRegion(pixels, 0, static_cast<jsize>(length),
                                reinterpret_cast<jbyte*>(receiver->m_data.data()));
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_CCImage_1richlabel_nativeSaveLinkMeta(
        JNIEnv*, jclass, jint normalColor, jint selectedColor, jfloat x, jfloat y, jfloat width,
        jfloat height, jint tag)
    {
        // Each call adds one rectangle; a link over two lines makes two entries with one tag. The
        // values follow LinkMeta's member order, where the tag is third, not last.
        CLBitmapDC::sharedCLBitmapDC()->m_linkMetas.push_back(
            {normalColor, selectedColor, tag, x, y, width, height});
    }

    JNIEXPORT void JNICALL Java_org_glintbox_lib_CCImage_1richlabel_nativeSaveShadowStrokePadding(JNIEnv*,
                                                                                                  jclass,
                                                                                                  jfloat x,
                                                                                                  jfloat y)
    {
        CLBitmapDC::sharedCLBitmapDC()->m_shadowStrokePadding = {x, y};
    }

    JNIEXPORT jstring JNICALL Java_org_glintbox_lib_CCImage_1richlabel_nativeFullPathForFilename(JNIEnv* env,
                                                                                                 jclass,
                                                                                                 jstring name)
    {
        // Gives the full path as it is; unlike fontPath, it doesn't cut off "assets/".
        return JavaBridge::toJava(env, CCFileUtils::shared()->getFullPath(JavaBridge::toText(env, name)));
    }
}
