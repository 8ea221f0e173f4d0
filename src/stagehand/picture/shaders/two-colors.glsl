uniform vec4 _TopColor = vec4(1);
uniform vec4 _BottomColor = vec4(1);

vec4 paint()
{
    return premultiplied(mix(_BottomColor, _TopColor, uv.y)) * color;
}
