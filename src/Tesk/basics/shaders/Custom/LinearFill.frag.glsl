#version 330
// A picture of which only a part is shown, in its own 0 to 1 from the lower left.
in vec2 place;
in vec4 tint;

uniform sampler2D image;
uniform vec4 _SpriteData;  // the picture's rectangle in its texture: left, top, width, height
uniform vec4 _StartX;
uniform vec4 _EndX;
uniform vec4 _StartY;
uniform vec4 _EndY;

out vec4 result;

void main()
{
    vec2 own = (place - _SpriteData.xy) / _SpriteData.zw;
    own.y = 1.0 - own.y;
    if (own.x < _StartX.x || own.x > _EndX.x || own.y < _StartY.x || own.y > _EndY.x)
        discard;

    result = texture(image, place) * tint;
}
