uniform vec4 _Colors[16];
uniform int _ColorsCount = 0;

vec4 recolor(vec4 straight)
{
    // Colours of a mesh come in steps of 1/255; within half a step they are the same.
    for (int i = 0; i + 1 < min(_ColorsCount, 16); i += 2)
    {
        if (all(lessThan(abs(straight - _Colors[i]), vec4(0.5 / 255.0))))
            return _Colors[i + 1];
    }
    return straight;
}

vec4 paint()
{
    return color;
}
