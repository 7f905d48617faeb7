// The sky behind everything: a gradient, sun or moon, stars, and two layers of drawn clouds.
uniform sampler2D _Noise;
uniform vec4 _Top = vec4(0.24, 0.53, 0.85, 1);
uniform vec4 _Middle = vec4(0.55, 0.78, 0.95, 1);
uniform vec4 _Low = vec4(0.90, 0.96, 0.98, 1);
uniform vec4 _Disc = vec4(1, 0.98, 0.9, 1);
uniform float _DiscSize = 2;
uniform float _Clouds = 0.45;
uniform vec4 _CloudLight = vec4(1);
uniform vec4 _CloudShade = vec4(0.71, 0.80, 0.89, 1);
uniform float _Stars = 0;
uniform float _Exposure = 1;

#pass Colour depth=keep cull=none
varying vec3 toSky;
#vertex
void main() {
    uv = _Position.xy * 0.5 + 0.5;
    vec4 far = _FromClip * vec4(_Position.xy, 1, 1);
    toSky = far.xyz / far.w - _CameraPosition.xyz;
    gl_Position = vec4(_Position.xy, 1, 1);
}
#fragment
// How much cloud a layer has in a direction, with soft tufts and a flat underside.
float layer(vec2 at, float cover) {
    float shape = texture(_Noise, at).r * 0.65 + texture(_Noise, at * 2.7 + 0.3).r * 0.35;
    return smoothstep(1 - cover, 1.12 - cover * 0.9, shape);
}

void main() {
    vec3 d = normalize(toSky);
    float height = max(d.y, 0);
    vec3 sky = mix(_Low.rgb, _Middle.rgb, smoothstep(0.0, 0.22, height));
    sky = mix(sky, _Top.rgb, smoothstep(0.12, 0.75, height));

    float toSun = dot(d, _SunDirection.xyz);
    float disc = cos(radians(_DiscSize));
    sky += _Disc.rgb * _Disc.a * 0.28 * pow(max(toSun, 0), 24);
    sky = mix(sky, _Disc.rgb, _Disc.a * smoothstep(disc, mix(disc, 1, 0.06), toSun));

    vec2 plane = d.xz / (height + 0.18);
    vec2 grain = floor(plane * 90);
    float chance = fract(sin(dot(grain, vec2(12.9898, 78.233))) * 43758.5453);
    vec2 within = fract(plane * 90) - 0.5;
    sky += _Stars * step(0.985, chance) * smoothstep(0.22, 0.0, length(within)) * smoothstep(0.05, 0.3, height) * (0.6 + 0.4 * sin(_Clock.x * 2 + chance * 4000));

    float horizon = smoothstep(0.02, 0.16, height);
    vec2 wind = vec2(_Clock.x * 0.0012, 0);
    float high = layer(plane * vec2(0.05, 0.11) + wind, _Clouds * 0.75) * 0.45;
    sky = mix(sky, _CloudLight.rgb, high * horizon);
    float low = layer(plane * 0.085 + wind * 2 + 0.4, _Clouds);
    float lit = layer(plane * 0.085 + wind * 2 + 0.4 + normalize(_SunDirection.xz + 0.001) * 0.012, _Clouds);
    sky = mix(sky, mix(_CloudLight.rgb, _CloudShade.rgb, smoothstep(0.2, 0.9, lit)), low * horizon);
    color = vec4(sky * _Exposure, 1);
}
