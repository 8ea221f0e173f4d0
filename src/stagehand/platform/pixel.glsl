in vec4 vertexColor;
in vec2 uv;
in vec3 scenePosition;
out vec4 o_Pixel;
vec4 color;

vec4 premultiplied(vec4 straight)
{
    return vec4(straight.rgb * straight.a, straight.a);
}
