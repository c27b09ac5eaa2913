#pragma once

#include "engine/base/RefObject.h"

#include <string>

class GLProgram;

/** Programs by key, rebuilt with each new GL context. */
class ShaderCache : public RefObject
{
public:
    static constexpr const char* positionTextureColor = "ShaderPositionTextureColor";
    static constexpr const char* positionTexture = "ShaderPositionTexture";
    static constexpr const char* positionTextureGray = "ShaderPositionTextureGray";
    static constexpr const char* positionColor = "ShaderPositionColor";
    /** For pictures whose alpha lies in a second texture. */
    static constexpr const char* positionTextureColorETC = "ShaderPositionTextureColor_ETC";
    static constexpr const char* positionETC1A = "ShaderPositionETC1A";
    static constexpr const char* positionETC1Gray = "ShaderPositionETC1Gray";
    /** Leaves out what is no more opaque than "u_alphaThreshold". */
    static constexpr const char* alphaTest = "ShaderAlphaTest";

    static ShaderCache* shared();

    /** Null for an unknown key. */
    GLProgram* programForKey(const std::string& key);
    void addProgram(GLProgram* program, const std::string& key);
    void reloadDefaultShaders();

    /** Sources to build programs on: attributes to "v_fragmentColor" and "v_texCoord". */
    static const char* standardVertexSource();
    static const char* etcVertexSource();

private:
    ShaderCache();
    ~ShaderCache() override;
    struct State;
    State* m_state;
};
