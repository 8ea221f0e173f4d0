vec4 paint()
{
    return color;
}
