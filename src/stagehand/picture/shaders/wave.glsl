uniform float _Amplitude = 0.1;
uniform float _Wavelength = 1;
uniform float _Phase = 0;
uniform float _Hold = 0;

vec3 place(vec3 vertex)
{
    float share = _Hold > 0.0 ? clamp(vertex.x / _Hold, 0.0, 1.0) : 1.0;
    return vertex + vec3(0, share * _Amplitude * sin(6.2831853 * (vertex.x / _Wavelength - _Phase)), 0);
}

vec4 paint()
{
    return color;
}
