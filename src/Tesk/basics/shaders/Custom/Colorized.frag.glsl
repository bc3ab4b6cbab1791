#version 330
// A picture whose bright places shine. Without values it looks as it is.
in vec2 place;
in vec4 tint;

uniform sampler2D image;
uniform vec4 _Shading;     // shininess, 1 - glossiness, midtone boost

out vec4 result;

void main()
{
    vec4 picture = texture(image, place) * tint;
    float light = dot(picture.rgb, vec3(0.3, 0.59, 0.11)) / max(picture.a, 0.001);
    float midtone = 1.0 - abs(light * 2.0 - 1.0);
    float shine = _Shading.x * smoothstep(min(_Shading.y, 0.99), 1.0, light);
    result = vec4(min(picture.rgb * (1.0 + _Shading.z * midtone) + shine * picture.a, picture.a), picture.a);
}
