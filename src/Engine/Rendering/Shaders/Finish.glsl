// The last look at a picture: everything that works pixel by pixel, in one pass. What is not wanted is not compiled in.
uniform sampler2D _MainTex;

uniform float _Smooths = 0;
#switch SMOOTHS _Smooths
#include Smoothing

uniform float _Bloom = 0;
#switch BLOOM _Bloom
uniform sampler2D _BloomTex;
uniform vec4 _BloomTint = vec4(1);

uniform float _Grade = 0;
#switch GRADE _Grade
uniform vec4 _GradeRows[3];         // a colour matrix

uniform float _Tones = 0;
#switch TONES _Tones
uniform vec4 _Lift = vec4(0);
uniform vec4 _Gamma = vec4(1);
uniform vec4 _Gain = vec4(1);

uniform float _Mapping = 0;
#switch MAPPING _Mapping

uniform float _Curves = 0;
#switch CURVES _Curves
uniform sampler2D _CurveTex;

uniform float _Aberration = 0;
#switch ABERRATION _Aberration

#include Vignette
#switch VIGNETTE _Vignette
uniform vec4 _VignetteColor = vec4(0, 0, 0, 1);

uniform float _Blocks = 0;          // amount × fade
#switch BLOCKS _Blocks
uniform float _BlockSpeed = 10;

uniform float _Lines = 0;           // amount × alpha
#switch LINES _Lines
uniform vec4 _LineShape = vec4(1);  // width, speed, offset

float chance(vec2 at) { return fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453); }

#pass Finish
#fragment
void main() {
    vec2 at = uv;
#ifdef LINES
    float row = floor(at.y * 180 / max(_LineShape.x, 0.1));
    float beat = floor(_Clock.x * 12 * _LineShape.y);
    at.x += (chance(vec2(row, beat)) - 0.5) * step(0.86, chance(vec2(beat, row))) * 0.12 * _LineShape.z * _Lines;
#endif
    vec2 split = vec2(0);
#ifdef BLOCKS
    float jump = floor(_Clock.x * _BlockSpeed);
    vec2 block = floor(at * vec2(9, 16) * (1 + chance(vec2(jump, 3))));
    float hit = step(1 - 0.22 * _Blocks, chance(block + jump));
    at.x += (chance(block * 1.7 + jump) - 0.5) * 0.16 * hit * _Blocks;
    split += vec2(0.012, 0) * (hit + 0.25) * _Blocks;
#endif
#ifdef ABERRATION
    split += (at - 0.5) * dot(at - 0.5, at - 0.5) * 0.12 * _Aberration;
#endif
#ifdef SMOOTHS
    vec4 seen = smoothAt(at);
#else
    vec4 seen = texture(_MainTex, at);
#endif
#if defined(ABERRATION) || defined(BLOCKS)
    seen.r = texture(_MainTex, at + split).r;
    seen.b = texture(_MainTex, at - split).b;
#endif
#ifdef BLOOM
    // Light fills what is left up to white, so that bright places keep their drawing.
    vec4 spilt = textureLod(_BloomTex, at, 0);
    seen.rgb += spilt.rgb * _BloomTint.rgb * _Bloom * 0.4 * max(1 - seen.rgb * 0.85, 0.0);
#endif
#ifdef GRADE
    vec4 all = vec4(seen.rgb, 1);
    seen.rgb = max(vec3(dot(all, _GradeRows[0]), dot(all, _GradeRows[1]), dot(all, _GradeRows[2])), 0);
#endif
#ifdef TONES
    seen.rgb = pow(max(seen.rgb * _Gain.rgb + _Lift.rgb * (1 - seen.rgb), 0), _Gamma.rgb);
#endif
#ifdef MAPPING
    // Both let bright tones come in gently; the second also deepens the dark ones.
    vec3 over = max(seen.rgb - 0.75, 0);
    seen.rgb = min(seen.rgb, 0.75) + over / (1 + over * 2.2);
    if (_Mapping > 1.5) seen.rgb = mix(seen.rgb, seen.rgb * seen.rgb * (3 - 2 * seen.rgb), 0.35);
#endif
#ifdef CURVES
    seen.rgb = clamp(seen.rgb, 0, 1) * (255.0 / 256.0) + 0.5 / 256.0;
    seen.rgb = vec3(texture(_CurveTex, vec2(seen.r, 0.5)).r, texture(_CurveTex, vec2(seen.g, 0.5)).g, texture(_CurveTex, vec2(seen.b, 0.5)).b);
#endif
#ifdef VIGNETTE
#ifdef BLOOM
    // It was worked out for a sixteenth of the pixels.
    float left = spilt.a;
#else
    float left = vignetteAt(uv);
#endif
    seen.rgb *= mix(_VignetteColor.rgb, vec3(1), left);
#endif
    color = seen;
}
