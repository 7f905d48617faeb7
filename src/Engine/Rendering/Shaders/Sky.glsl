// The sky behind everything: a gradient, sun or moon with rays, stars, an aurora, high veils and heaped clouds.
// Below the horizon it is mirrored, which is what lakes show.
uniform sampler2D _Noise;
uniform sampler2D _CloudBank;
uniform vec4 _Top = vec4(0.24, 0.53, 0.85, 1);
uniform vec4 _Middle = vec4(0.55, 0.78, 0.95, 1);
uniform vec4 _Low = vec4(0.90, 0.96, 0.98, 1);
uniform vec4 _Disc = vec4(1, 0.98, 0.9, 1);
uniform vec4 _ToDisc = vec4(0, 1, 0, 0);
uniform vec4 _Glare = vec4(0);
uniform float _DiscSize = 2;
uniform float _Clouds = 0.45;
uniform float _Streaks = 0.3;
uniform float _CloudTurn = 0;
uniform vec4 _CloudLight = vec4(1);
uniform vec4 _CloudShade = vec4(0.71, 0.80, 0.89, 1);
uniform float _Stars = 0;
#switch STARS _Stars
uniform float _Rays = 0;
#switch RAYS _Rays
uniform float _Aurora = 0;
#switch AURORA _Aurora
uniform float _Exposure = 1;
uniform vec4 _Veil = vec4(1);

#pass Colour depth=keep cull=none
varying vec3 toSky;
#vertex
void main() {
    uv = _Position.xy * 0.5 + 0.5;
    vec4 ahead = _FromClip * vec4(_Position.xy, 0.9, 1);
    toSky = ahead.xyz / ahead.w - _CameraPosition.xyz;
    gl_Position = vec4(_Position.xy, 1, 1);
}
#fragment
float noise(vec2 at) { return textureLod(_Noise, at, 0).r; }

vec3 lighten(vec3 seen, vec3 light) { return seen + light * max(1 - seen, 0.0); }

float stars(vec2 at) {
    vec3 chance = fract(floor(at).xyx * vec3(0.1031, 0.1030, 0.0973));
    chance += dot(chance, chance.yxz + 33.33);
    chance = fract((chance.xxy + chance.yzz) * chance.zyx);
    float size = chance.z * chance.z * chance.z * chance.z;
    float twinkle = 0.55 + abs(fract(_Clock.x * 0.3 + chance.x * 9) - 0.5);
    return smoothstep(0.05 + 0.07 * size, 0.02, distance(fract(at), 0.15 + 0.7 * chance.xy)) * size * twinkle;
}

void main() {
    vec3 d = normalize(toSky);
    float height = d.y = abs(d.y);
    float around = atan(d.x, d.z);
    vec3 sky = mix(_Low.rgb, _Middle.rgb, smoothstep(-0.02, 0.2, height));
    sky = mix(sky, _Top.rgb, smoothstep(0.09, 0.52, height));
    vec3 fromDisc = d - _ToDisc.xyz;
    float away = length(fromDisc);
    float spread = 1 / (1 + 20 * away * away), glare = _Glare.a * spread * spread;
#ifdef STARS
    sky += _Stars * stars(vec2(around, height) * 70) * smoothstep(0.05, 0.26, height) * (1 - glare);
#endif
#ifdef AURORA
    float above = height - 0.13 - 0.035 * sin(around * 5 + _Clock.x * 0.1) - 0.02 * sin(around * 13 - _Clock.x * 0.17);
    float curtain = smoothstep(-0.012, 0.012, above) * smoothstep(0.2, 0.0, above)
        * noise(vec2(around * 0.955 + above * 0.2, _Clock.x * 0.006));
    sky = lighten(sky, mix(vec3(0.2, 1, 0.7), vec3(0.7, 0.3, 1), smoothstep(0.0, 0.13, above)) * curtain * _Aurora);
#endif
    // Through the colour of the horizon: yellow straight into blue would be grey.
    sky = mix(mix(sky, _Low.rgb, glare), _Glare.rgb, glare * spread);
    float radius = radians(_DiscSize);
    float corona = 1.3 * radius * radius / (away * away + radius * radius);
    sky = mix(sky, _Disc.rgb, _Disc.a * max(smoothstep(radius, radius * 0.85, away), corona));

    vec2 plane = d.xz / (height + 0.12);
    float veil = noise(plane * vec2(0.035, 0.12) + plane.x * 0.02 + vec2(_Clock.x * 0.0011, 0.3));
    vec3 cloudLight = lighten(_CloudLight.rgb, _Glare.rgb * glare);
    sky = mix(sky, cloudLight, smoothstep(0.55, 1.0, veil) * smoothstep(0.04, 0.12, height) * smoothstep(0.5, 0.1, height) * _Clouds);

    // The bank goes three times around the horizon.
    vec2 at = vec2(around * 0.47746 + 0.67 - _CloudTurn / 120 - _Clock.x * 0.0007, clamp(1 - height * 2.55, 0.01, 0.99));
    vec3 bank = textureLod(_CloudBank, at, 0).rgb;
    float clouded = min(_Clouds * 2.2, 1.0);
    vec3 cloudShade = mix(_CloudShade.rgb, _Glare.rgb, glare);
    // Streaks are lit where they are thin.
    vec3 streak = mix(cloudLight, cloudShade, 0.6 * smoothstep(0.3, 0.9, bank.b));
    sky = mix(sky, streak, bank.b * _Streaks * clouded * smoothstep(0.02, 0.1, height) * smoothstep(0.39, 0.3, height));
    vec3 cloud = mix(cloudShade, cloudLight, smoothstep(0.1, 1.0, bank.r / max(bank.g, 0.01)));
    sky = mix(sky, cloud, bank.g * smoothstep(0.025, 0.13, height) * clouded);
#ifdef RAYS
    vec2 spoke = vec2(fromDisc.x * _ToDisc.z - fromDisc.z * _ToDisc.x, fromDisc.y);
    float turn = spoke.x / (abs(spoke.x) + abs(spoke.y) + 1e-4);
    float ray = smoothstep(0.0, 0.9, sin(turn * 23 + _Clock.x * 0.11) * 0.65 + sin(turn * 41 - _Clock.x * 0.17 + 1) * 0.45);
    sky = lighten(sky, _Glare.rgb * ray * _Rays * smoothstep(0.02, 0.12, away) * spread);
#endif
    color = vec4(sky * (_Exposure * _Veil.rgb), 1);
}
