layout(location = 0) in vec3 a_Vertex;
layout(location = 1) in vec4 a_Color;
layout(location = 2) in vec2 a_Uv;
uniform mat4 u_SceneToClip;
uniform mat4 u_LocalToScene;
uniform vec4 u_Tint;
out vec4 vertexColor;
out vec2 uv;
out vec3 scenePosition;

vec4 premultiplied(vec4 straight)
{
    return vec4(straight.rgb * straight.a, straight.a);
}
