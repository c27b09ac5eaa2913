varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform mat4 u_colorMatrix;

void main()
{
    vec4 texel = vec4(texture2D(u_texture0, v_texCoord).rgb, texture2D(u_texture1, v_texCoord).r);
    gl_FragColor = u_colorMatrix * (v_fragmentColor * texel);
}
