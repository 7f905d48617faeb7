// Wedges that point at a place. Each lies in a slice of the circle, and is drawn anew several times a second.
uniform float _MoveTime;
uniform float _CenterX;
uniform float _CenterY;
uniform float _CenterSacle;
uniform float _LineAmount;
uniform float _LineBetweenWidth;    // degrees of a slice
uniform float _Speed;

#include Picture

float wedge(vec2 from, float slices, float beat) {
    float around = (atan(from.y, from.x) / TAU + 0.5) * slices;
    float slice = floor(around), away = length(from);
    float tip = _CenterSacle * (0.36 + 0.34 * chance(vec2(beat, slice)));
    float width = (away - tip) * (0.25 + 0.9 * chance(vec2(slice, beat + 7)));
    float pixel = slices / (TAU * max(away, 0.01) * _Screen.y);
    float isDrawn = step(1 - min(_LineAmount * 1.5, 1.0), chance(vec2(slice, beat)) * 0.999);
    return isDrawn * clamp((min(width, 0.45) - abs(fract(around) - 0.5)) / pixel + 0.5, 0.0, 1.0) * smoothstep(0.0, 0.06, away - tip);
}

#pass ConcentrationLine
#fragment
void main() {
    vec2 from = (uv - vec2(_CenterX, _CenterY)) * vec2(1.3, 1);
    float slices = floor(360 / max(_LineBetweenWidth, 0.5)), beat = mod(floor(_MoveTime * _Speed * 0.5), 97.0);
    float cover = max(wedge(from, slices, beat), wedge(from, slices * 2 + 1, beat + 31) * 0.6);
    vec4 seen = texture(_MainTex, uv);
    color = vec4(mix(seen.rgb, vec3(1), cover * 0.92), seen.a);
}
