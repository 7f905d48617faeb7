uniform int _SampleCount;
uniform float _Strength;
uniform float _CenterX;
uniform float _CenterY;

#include Picture

#pass RadialBlur
#fragment
void main() {
    color = streaks(vec2(_CenterX, _CenterY), _Strength, clamp(_SampleCount, 1, 64));
}
