#include "engine/platform/desktop/DesktopSurface.h"

#include <GLES2/gl2.h>
#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(DesktopSurfaceTest, ReadsBackWhatWasDrawnTopRowFirst)
{
    auto surface = DesktopSurface::createOffscreen(3, 2);
    ASSERT_TRUE(surface);
    ASSERT_TRUE(surface->makeCurrent());
    glClearColor(1, 0, 0.2f, 0.5f);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 1, 3, 1);
    glClearColor(0, 1, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);

    EXPECT_THAT(surface->readPixels(),
                ElementsAre(0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, // the top row
                            255, 0, 51, 255, 255, 0, 51, 255, 255, 0, 51, 255));
}
