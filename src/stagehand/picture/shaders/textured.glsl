uniform sampler2D _MainTex;

vec4 paint()
{
    return texture(_MainTex, uv) * color;
}
