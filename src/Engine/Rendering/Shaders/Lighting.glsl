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

// Where a place lies in the finer of the maps that have it.
vec3 inMap(vec4 among, out bool near, out bool mapped) {
    vec3 at = among.xyz * _NearScale.xyz + _NearShift.xyz;
    near = among.w < 0 && abs(at.x - 0.25) < 0.248;
    at = near ? at : among.xyz;
    mapped = (near || abs(at.x - 0.75) < 0.248) && abs(at.y - 0.5) < 0.498;
    return vec3(at.xy, min(at.z, 0.9999));
}

float fourTaps(vec3 at) {
    const vec3 across = vec3(0.0006, 0.00048, 0), along = vec3(-0.00024, 0.0012, 0);
    return (texture(_ShadowMap, at + across) + texture(_ShadowMap, at - across)
        + texture(_ShadowMap, at + along) + texture(_ShadowMap, at - along)) * 0.25;
}

float sunlight(vec4 among) {
#ifdef SHADOWS
    bool near, mapped;
    vec3 at = inMap(among, near, mapped);
#if !defined(SOFT_SHADOWS) || defined(FAST)
    float sun = textureLod(_ShadowMap, at, 0);
#else
    float sun = fourTaps(at);
#endif
    return mapped ? sun : 1.0;
#else
    return 1.0;
#endif
}

// The sun on stages: a shadow is firm where a foot stands, and soft where a head throws it.
float softSunlight(vec4 among, vec3 n) {
#if !defined(SHADOWS) || !defined(SOFT_SHADOWS) || defined(FAST)
    return sunlight(among);
#else
    bool near, mapped;
    vec3 at = inMap(among, near, mapped);
    // How far a metre reaches in the map, across it and towards the sun.
    mat3 toMap = mat3(_ToShadows), byAxis = transpose(toMap);
    vec3 scale = near ? _NearScale.xyz : vec3(1);
    vec3 metre = vec3(length(byAxis[0]), length(byAxis[1]), length(byAxis[2])) * abs(scale);
    // Places were lifted off their surface, lest it shade itself. The finer the map, the less is needed, and shadows begin at the soles.
    float pixel = 1 / (metre.x * textureSize(_ShadowMap, 0).x);
    at -= toMap * n * scale * clamp(0.07 - 3 * pixel, 0.0, 0.045);
    // What stands this much nearer to the sun throws the soft part.
    vec3 high = at - vec3(0, 0, 0.4 * metre.z);
    float soft = 0;
    for (int i = 0; i < 12; i++) {
        float turn = i * 2.39996, reach = 0.09 * sqrt((i + 0.5) / 12);
        soft += texture(_ShadowMap, high + vec3(cos(turn), sin(turn), 0) * reach * metre) / 12;
    }
    return mapped ? clamp(soft + fourTaps(at) - fourTaps(high), 0.0, 1.0) : 1.0;
#endif
}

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
