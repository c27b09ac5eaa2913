varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform mat4 u_colorMatrix;

void main()
{
    gl_FragColor = u_colorMatrix * (v_fragmentColor * texture2D(u_texture0, v_texCoord));
}
