// The light that surfaces receive: shadows, clouds, and lights beside the key light. Only passes that colour them include it.
uniform sampler2DShadow _ShadowMap;
#switch SHADOWS _ShadowMap
#switch SIDE_LIGHTS _SideLights

// Lights beside the key light, as (place, 0) or (direction, 1), and colours with the decay in the fourth number.
uniform vec4 _LightTransform[3];
uniform vec4 _lightColorAndDecays[3];
uniform vec4 _GlobalAmbientColor = vec4(0);
uniform vec4 _ShadowColor = vec4(0);                // light that is left in cast shadows

uniform sampler2D _CloudShadowMap;
#switch CLOUD_SHADOWS _CloudShadowMap
uniform float _CloudShadowMapScrollSpeedX = 0;      // metres a second
uniform float _CloudShadowMapScrollSpeedZ = 0;
uniform float _CloudShadowMapScale = 1;             // metres that the map covers

// What the shade receives. The mood says how much; the ambient colour only gives its hue, so that every grey leaves it alone.
vec3 shadeLight(vec3 n) {
    vec3 hue = 1 + _GlobalAmbientColor.rgb - dot(_GlobalAmbientColor.rgb, vec3(0.3, 0.59, 0.11));
    return mix(_GroundLight.rgb, _SkyLight.rgb, n.y * 0.5 + 0.5) * hue;
}

// How much of the sun the clouds let through.
float underClouds(vec3 place) {
#ifdef CLOUD_SHADOWS
    vec2 drift = vec2(_CloudShadowMapScrollSpeedX, _CloudShadowMapScrollSpeedZ) * _Clock.x;
    // Far away, single clouds would be specks; there they melt into one tone.
    float melted = log2(1 + distance(place, _CameraPosition.xyz) / _CloudShadowMapScale) * 1.5;
    return textureLod(_CloudShadowMap, (place.xz + drift) / _CloudShadowMapScale, melted).r;
#else
    return 1.0;
#endif
}

uniform float _CloudShadows = 0;

// Grows from 0 to 1 where a stage's surroundings begin.
float outskirts(vec3 place) { return smoothstep(34.0, 46.0, length(place.xz)); }

// How much of the sun a cloud takes from land around the stage. The patches are so broad that vertices are enough for them. None falls
// on the middle, where people stand in the sun.
float cloudShadow(vec3 place) {
    vec2 at = (place.xz + vec2(0.9, 0.5) * _Clock.x) / 150;
    float thick = smoothstep(0.47, 0.56, textureLod(_Noise, at, 3).r);
    return _CloudShadows * thick *
#ifdef FAST
        outskirts(place);
#else
        smoothstep(12.0, 26.0, length(place.xz));
#endif
}

// Where a surface lies in the shadow map for all, and how far beyond the reach of the near one.
vec4 shadowPlace(vec3 place, vec3 n) {
    return vec4((_ToShadows * vec4(place + n * 0.025, 1)).xyz, dot(place - _CameraPosition.xyz, _CameraForward.xyz) - _Clip.z);
}

// Where to look in the finer of both maps that has the place, and which one that is: 0 none, 1 the one for all, 2 the near one.
vec4 inMap(vec4 among) {
    vec3 at = among.xyz * _NearScale.xyz + _NearShift.xyz;
    bool near = among.w < 0 && abs(at.x - 0.25) < 0.248;
    at = near ? at : among.xyz;
    bool mapped = (near || abs(at.x - 0.75) < 0.248) && abs(at.y - 0.5) < 0.498;
    return vec4(at.xy, min(at.z, 0.9999), mapped ? near ? 2 : 1 : 0);
}

float sunlight(vec4 among) {
#ifdef SHADOWS
    vec4 at = inMap(among);
    const vec3 across = vec3(0.0006, 0.00048, 0), along = vec3(-0.00024, 0.0012, 0);
#if !defined(SOFT_SHADOWS) || defined(FAST)
    float sun = textureLod(_ShadowMap, at.xyz, 0);
#else
    float sun = (texture(_ShadowMap, at.xyz + across) + texture(_ShadowMap, at.xyz - across)
        + texture(_ShadowMap, at.xyz + along) + texture(_ShadowMap, at.xyz - along)) * 0.25;
#endif
    return at.w > 0 ? sun : 1.0;
#else
    return 1.0;
#endif
}

#if defined(SHADOWS) && defined(SOFT_SHADOWS) && !defined(FAST)
// The sun on a stage's surface near the camera: a shadow is firm where a foot stands, and soft where a head throws it.
float softSunlight(vec4 among, vec3 n) {
    vec4 at = inMap(among);
    if (at.w < 2) return sunlight(among);
    mat3 toMap = mat3(_ToShadows);
    // The near map is fine enough for a place closer to the surface, so that shadows begin right at the soles.
    at.xyz -= toMap * n * 0.045 * _NearScale.xyz;
    // How far a metre reaches in the map, across it and towards the sun.
    vec3 metre = vec3(length(vec3(toMap[0].x, toMap[1].x, toMap[2].x)), length(vec3(toMap[0].y, toMap[1].y, toMap[2].y)),
        length(vec3(toMap[0].z, toMap[1].z, toMap[2].z))) * abs(_NearScale.xyz);
    const vec3 across = vec3(0.0006, 0.00048, 0), along = vec3(-0.00024, 0.0012, 0);
    vec3 high = at.xyz - vec3(0, 0, 0.4 * metre.z);
    float low = texture(_ShadowMap, at.xyz + across) + texture(_ShadowMap, at.xyz - across)
        + texture(_ShadowMap, at.xyz + along) + texture(_ShadowMap, at.xyz - along)
        - texture(_ShadowMap, high + across) - texture(_ShadowMap, high - across)
        - texture(_ShadowMap, high + along) - texture(_ShadowMap, high - along);
    float above = 0;
    for (int i = 0; i < 12; i++) {
        float turn = i * 2.39996, reach = 0.09 * sqrt((i + 0.5) / 12);
        above += texture(_ShadowMap, high + vec3(cos(turn), sin(turn), 0) * reach * metre);
    }
    return clamp(above / 12 + low * 0.25, 0.0, 1.0);
}
#endif

vec3 sideLights(vec3 place, vec3 n) {
    vec3 sum = vec3(0);
#ifdef SIDE_LIGHTS
    for (int i = 1; i < 3; i++) {
        vec3 way = _LightTransform[i].xyz - place * (1 - _LightTransform[i].w);
        float reached = max(dot(n, normalize(mix(way, -way, _LightTransform[i].w) + 1e-5)), 0);
        sum += _lightColorAndDecays[i].rgb * reached / (1 + _lightColorAndDecays[i].w * dot(way, way));
    }
#endif
    return sum;
}

// Adds the light of lamps, which fill what the sun has left open up to about white: a pale hand beside a lit page keeps its shape, and a
// pillow beside a lamp does not outshine the face on it.
vec3 filled(vec3 seen, vec3 added, float most) {
    float open = max(most - max(seen.r, max(seen.g, seen.b)), 0.08);
    float more = max(added.r, max(added.g, added.b)) / open;
    return seen + added * inversesqrt(sqrt(1 + more * more * more * more));
}
