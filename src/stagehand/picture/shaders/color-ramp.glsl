uniform sampler2D _MainTex;
uniform float _Progress = 0;

vec4 paint()
{
    // From the middle of the first texel to the middle of the last, so that no edge repeats.
    vec2 size = vec2(textureSize(_MainTex, 0));
    vec2 texel = clamp(vec2(_Progress, uv.y), 0.0, 1.0) * (size - 1.0) + 0.5;
    return texture(_MainTex, texel / size) * color;
}
