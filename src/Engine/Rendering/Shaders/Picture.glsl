// What passes over a whole picture share.
uniform sampler2D _MainTex;

const float TAU = 6.2831853;
const float GOLDEN = 2.3999632;     // samples that turn by this angle never line up

float brightness(vec3 seen) { return dot(seen, vec3(0.3, 0.59, 0.11)); }

float chance(vec2 at) { return fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453); }

vec2 way(float angle) { return vec2(cos(angle), sin(angle)); }

// A pixel of the size for which the game is designed, so that a blur looks the same in every window.
vec2 designPixel() { return vec2(_Screen.y * _Screen.z, 1) / 750; }

// How far before the camera something stands, from what its picture of depth holds.
float metres(float depth) { return _Clip.x * _Clip.y / (_Clip.y - depth * (_Clip.y - _Clip.x)); }

#ifdef FRAGMENT
// The picture smeared towards a place. Neighbouring pixels begin at other points of the way, which hides the steps.
vec4 streaks(vec2 center, float strength, int samples) {
    float start = fract(dot(gl_FragCoord.xy, vec2(0.7548777, 0.5698403)));
    vec2 stride = (center - uv) * strength * 0.25 / float(samples);
    vec4 sum = vec4(0);
    for (int i = 0; i < samples; i++)
        sum += texture(_MainTex, uv + stride * (float(i) + start));
    return sum / float(samples);
}
#endif
