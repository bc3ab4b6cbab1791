#version 330
// A grey picture that takes on its colours, first where the map is dark.
in vec2 place;
in vec4 tint;

uniform sampler2D image;
uniform sampler2D _BlendMap;
uniform vec4 _SpriteData;  // the picture's rectangle in its texture: left, top, width, height
uniform vec4 _BlendParam;  // 0: grey, 1: all colours
uniform vec4 _BlendRadius; // how soft the edge is

out vec4 result;

void main()
{
    vec4 picture = texture(image, place) * tint;
    float grey = dot(picture.rgb, vec3(0.3, 0.59, 0.11));
    float radius = max(_BlendRadius.x, 0.001);
    float front = _BlendParam.x * (1.0 + 2.0 * radius) - radius;
    float map = texture(_BlendMap, (place - _SpriteData.xy) / _SpriteData.zw).r;
    float colored = 1.0 - smoothstep(front - radius, front + radius, map);
    result = vec4(mix(vec3(grey), picture.rgb, colored), picture.a);
}
