// How much of a picture's light reaches a place: 1 in the middle, less towards the corners.
uniform float _Vignette = 0;
uniform float _VignetteSmooth = 0.2;

float vignetteAt(vec2 at) {
    vec2 outwards = abs(at - 0.5) * _Vignette * 1.6;
    return pow(clamp(1 - dot(outwards, outwards), 0, 1), _VignetteSmooth * 5);
}
