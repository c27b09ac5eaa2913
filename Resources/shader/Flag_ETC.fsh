// A flag whose pole stands at the left edge of the texture, "u_paddingX" of its width into it.
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#endif
varying vec2 v_texCoord;
uniform float u_waveCrest;  // height of the waves, as a share of the texture's
uniform float u_waveLength; // degrees of a wave over the texture's width
uniform float u_waveSpeed;  // radians a second
uniform float u_paddingX;

void main()
{
    float way = max(v_texCoord.x - u_paddingX, 0.0);
    // Starts anew after whole waves, as long times lose their precision.
    float phase = mod(u_time.y * u_waveSpeed, 6.2831853);
    float shift = u_waveCrest * way * sin(radians(u_waveLength) * way * 4.0 - phase);
    vec2 place = vec2(v_texCoord.x, v_texCoord.y + shift);
    gl_FragColor = vec4(texture2D(u_texture0, place).rgb, texture2D(u_texture1, place).r);
}
