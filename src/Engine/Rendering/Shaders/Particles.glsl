// Particle effects. A picture's red is its cover, its green the share of the core, its blue how long it lasts while burning.
uniform sampler2D _MainTex;
uniform sampler2D _DepthTex;
#switch SOFT _DepthTex
varying vec4 tint;
varying vec3 core;
varying vec2 lightAndBurn;
varying float softness;

// How far away something is, in metres, whose depth is known.
float away(float depth) {
    return 2 * _Clip.x * _Clip.y / (_Clip.y + _Clip.x - (depth * 2 - 1) * (_Clip.y - _Clip.x));
}

#pass Colour depth=keep cull=none
#vertex
void main() {
    uv = _Uv / vec2(textureSize(_MainTex, 0));
    tint = _VertexColor;
    core = _Normal;
    lightAndBurn = _Hull.xy;
    softness = _LightMapUv.x;
    vec4 place = _World * vec4(_Position, 1);
    gl_Position = _ViewProjection * place;
    // Only its depth comes forward, and never as far as the near plane.
    float room = max(dot(place.xyz - _CameraPosition.xyz, _CameraForward.xyz) - _Clip.x * 1.5, 0);
    vec4 nearer = _ViewProjection * vec4(place.xyz - _CameraForward.xyz * min(_Hull.z * length(_World[1].xyz), room), 1);
    if (room > 0)
        gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
#fragment
void main() {
    vec3 texel = texture(_MainTex, uv).rgb;
    float left = texel.b - lightAndBurn.y * 1.06 + 0.06;
    float cover = texel.r * tint.a * clamp(left / 0.06, 0, 1);
#ifdef SOFT
    float behind = away(texture(_DepthTex, gl_FragCoord.xy * _Screen.zw).r) - away(gl_FragCoord.z);
    cover *= clamp(behind / max(softness, 0.001), 0, 1);
#endif
    // The core shrinks ahead of the burning edge, which thus keeps a seam of colour.
    float heat = texel.g * clamp(left * 5 + 1 - min(lightAndBurn.y * 8, 1.3), 0, 1);
    color = vec4(mix(tint.rgb, core, heat), 1 - lightAndBurn.x) * cover;
}
