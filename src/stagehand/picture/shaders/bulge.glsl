uniform float _Bulge = 0;
uniform float _Reach = 0.5;

vec3 place(vec3 vertex)
{
    float fromMiddle = clamp(vertex.y / _Reach, -1.0, 1.0);
    float width = 1.0 + _Bulge * (1.0 - 0.4 * fromMiddle * fromMiddle);
    return vec3(vertex.x * width, (vertex.y + _Reach) * (1.0 - 0.5 * _Bulge) - _Reach, vertex.z);
}

vec4 paint()
{
    return color;
}
