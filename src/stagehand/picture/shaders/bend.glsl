uniform float _Bend = 0;

vec3 place(vec3 vertex)
{
    float angle = radians(vertex.y * _Bend);
    return vec3(vertex.x * cos(angle) - vertex.y * sin(angle), vertex.x * sin(angle) + vertex.y * cos(angle), vertex.z);
}

vec4 paint()
{
    return color;
}
