// Surfaces of figures and stages: a ramp of two and a half tones with coloured shade, rim light, shine, outline.
uniform sampler2D _MainTex;
uniform vec4 _MainPlace = vec4(1, 1, 0, 0);
uniform vec4 _Color = vec4(1);
uniform vec4 _Shade = vec4(0.76, 0.68, 0.84, 1);    // stains the side away from the light
uniform float _Edge = 0.5;                          // where the shade begins: 0 behind, 1 right under the light
uniform float _Soft = 0.03;
uniform float _Rim = 0.3;
uniform float _Shine = 0;
uniform vec4 _Glow = vec4(0, 0, 0, 1);              // light of its own
uniform float _Outline = 1;                         // thousandths of the distance to the camera
uniform vec4 _OutlineColor = vec4(0.42, 0.32, 0.44, 1);
uniform float _Cutoff = 0.5;

vec2 mainPlace(vec2 at) { return at * _MainPlace.xy + _MainPlace.zw; }

#pass Colour
varying vec3 place;
varying vec3 normal;
varying vec4 tone;
#vertex
void main() {
    vec4 world = _World * vec4(_Position, 1);
    place = world.xyz;
    normal = mat3(_World) * _Normal;
    uv = mainPlace(_Uv);
    tone = _VertexColor;
    gl_Position = _ViewProjection * world;
}
#fragment
void main() {
    vec4 surface = texture(_MainTex, uv) * _Color;
    surface.rgb *= tone.rgb;
#ifdef CUTOUT
    if (surface.a < _Cutoff) discard;
#endif
#ifdef UNLIT
    color = vec4(surface.rgb + _Glow.rgb, surface.a);
#else
    vec3 n = normalize(normal);
    vec3 toCamera = normalize(_CameraPosition.xyz - place);
#ifdef TWO_SIDED
    if (!gl_FrontFacing) n = -n;
#endif
    float light = dot(n, _SunDirection.xyz) * 0.5 + 0.5;
    float lit = smoothstep(_Edge - _Soft, _Edge + _Soft, light);
    float halfway = smoothstep(0.35 * _Edge - 2 * _Soft, 0.35 * _Edge + 2 * _Soft, light);
    vec3 shade = surface.rgb * _Shade.rgb * mix(_GroundLight.rgb, _SkyLight.rgb, n.y * 0.5 + 0.5);
    shade *= mix(mix(_Shade.rgb, vec3(1), 0.4), vec3(1), halfway);
    vec3 bright = surface.rgb * _SunColor.rgb;
    float turned = 1 - max(dot(n, toCamera), 0);
    float rim = smoothstep(0.62, 0.74, turned) * _Rim * (0.35 + 0.65 * lit);
#ifdef HAIR
    vec3 across = normalize(vec3(n.x, n.y * 0.4, n.z));
    float band = smoothstep(0.10, 0.02, abs(n.y - 0.42 - 0.05 * sin(uv.x * 90.0))) * smoothstep(0.55, 0.85, dot(across, toCamera));
    bright += band * _Shine * _SunColor.rgb;
    shade += band * _Shine * 0.35 * _SkyLight.rgb;
#endif
#ifdef METAL
    float mirrored = reflect(-toCamera, n).y;
    float gleam = smoothstep(0.25, 0.35, mirrored) - 0.7 * smoothstep(0.65, 0.75, mirrored) - 0.5 * smoothstep(0.05, -0.05, mirrored) * smoothstep(-0.5, -0.4, mirrored);
    bright += surface.rgb * gleam * _Shine;
    shade += surface.rgb * gleam * _Shine * 0.5;
#endif
    vec3 result = mix(shade, bright, lit) + (surface.rgb * 0.6 + 0.4) * _SunColor.rgb * rim + _Glow.rgb;
    color = vec4(result, surface.a);
#endif
}

#pass Outline cull=front
#vertex
void main() {
    vec4 world = _World * vec4(_Position, 1);
    float distance = dot(world.xyz - _CameraPosition.xyz, _CameraForward.xyz);
    // Thinner far away, but never a thread close up.
    float width = _Outline * _VertexColor.a * 0.001 * min(distance, 2.0 + 0.35 * distance);
    world.xyz += normalize(mat3(_World) * _Hull) * width;
    uv = mainPlace(_Uv);
    gl_Position = _ViewProjection * world;
}
#fragment
void main() {
    vec4 surface = texture(_MainTex, uv) * _Color;
    color = vec4(surface.rgb * surface.rgb * _OutlineColor.rgb, 1) * _SkyLight;
}
