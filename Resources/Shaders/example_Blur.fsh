// The neighbours up to two steps away flow together, the nearer the more.
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#endif
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform vec2 blurSize;
uniform vec4 substract;

void main()
{
    vec4 sum = vec4(0.0);
    for (int y = -2; y <= 2; ++y)
    {
        for (int x = -2; x <= 2; ++x)
        {
            vec2 away = vec2(float(x), float(y));
            float weight = exp2(-0.5 * dot(away, away));
            sum += texture2D(u_texture0, v_texCoord + away * blurSize) * weight;
        }
    }
    // The sum of the weights.
    gl_FragColor = (sum / 8.4926 - substract) * v_fragmentColor;
}
