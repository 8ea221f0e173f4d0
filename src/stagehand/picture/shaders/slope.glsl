uniform vec4 slope = vec4(0);

vec3 place(vec3 vertex)
{
    return vec3(vertex.x - vertex.y * slope.x, vertex.y - vertex.x * slope.y, vertex.z);
}

vec4 paint()
{
    return color;
}
