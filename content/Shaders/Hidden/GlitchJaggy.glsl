uniform float _FrameRate;
uniform float _Frequency;

#include Picture

#pass GlitchJaggy
#fragment
void main() {
    float beat = mod(floor(_Clock.x * _FrameRate), 211.0);
    float band = floor(uv.y * 22 + chance(vec2(beat, 1))), row = floor(uv.y * 190);
    float torn = step(1 - min(_Frequency * 2, 1.0), chance(vec2(band, beat)) * 0.999);
    vec2 at = uv + vec2((chance(vec2(beat, band)) - 0.5) * 0.14 + (chance(vec2(row, beat)) - 0.5) * 0.035, 0) * torn;
    color = texture(_MainTex, at);
    color.r = texture(_MainTex, at + vec2(0.008 * torn, 0)).r;
}
