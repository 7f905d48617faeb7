// What figures and stages share: shadows, lights beside the key light, and fog.
uniform sampler2DShadow _ShadowMap;

// Lights beside the key light, as (place, 0) or (direction, 1), and colours with the decay in the fourth number.
uniform vec4 _LightTransform[3];
uniform vec4 _lightColorAndDecays[3];
uniform vec4 _GlobalAmbientColor = vec4(0);
uniform vec4 _ShadowColor = vec4(0);                // light that is left in cast shadows
uniform vec4 _DiffuseRemapColor = vec4(1);
uniform vec4 _SpecularRemapColor = vec4(1);
uniform vec4 _EmissionRemapColor = vec4(1);

uniform float _FogRate = 0;
uniform vec4 _AtmosphereScatteringFogColorDirect = vec4(1);
uniform vec4 _AtmosphereScatteringFogColorScattered = vec4(1);
uniform float _AtmosphereScatteringFogStartDepth = 1;
uniform float _AtmosphereScatteringFogEndDepth = 20;
uniform float _AtmosphereScatteringFogScatterBorderOffset = 1;
uniform float _AtmosphereScatteringFogScatterBorderWidth = 1;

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

float sunlight(vec3 place, vec3 n) {
    vec4 from = vec4(place + n * 0.025, 1);
    vec3 at = (_ShadowNear * from).xyz;
    bool near = dot(place - _CameraPosition.xyz, _CameraForward.xyz) < _Clip.z && at.x > 0.002 && at.x < 0.498;
    if (!near) at = (_ShadowAll * from).xyz;
    if (!near && (at.x < 0.502 || at.x > 0.998) || at.y < 0.002 || at.y > 0.998) return 1.0;
    at.z = min(at.z, 0.9999);
#ifdef SOFT_SHADOWS
    vec2 step = vec2(0.0006, 0.0012);
    return (texture(_ShadowMap, at + vec3(-step.x, -step.y * 0.4, 0)) + texture(_ShadowMap, at + vec3(step.x * 0.4, -step.y, 0))
        + texture(_ShadowMap, at + vec3(step.x, step.y * 0.4, 0)) + texture(_ShadowMap, at + vec3(-step.x * 0.4, step.y, 0))) * 0.25;
#else
    return texture(_ShadowMap, at);
#endif
}

vec3 sideLights(vec3 place, vec3 n) {
    vec3 sum = vec3(0);
    for (int i = 1; i < 3; i++) {
        vec3 way = _LightTransform[i].xyz - place * (1 - _LightTransform[i].w);
        float reached = max(dot(n, normalize(mix(way, -way, _LightTransform[i].w) + 1e-5)), 0);
        sum += _lightColorAndDecays[i].rgb * reached / (1 + _lightColorAndDecays[i].w * dot(way, way));
    }
    return sum;
}

// 0 in the lower fog, 1 in the upper.
float fogHeight(vec3 place) {
    return clamp((place.y - _AtmosphereScatteringFogScatterBorderOffset) / _AtmosphereScatteringFogScatterBorderWidth + 0.5, 0.0, 1.0);
}

// The colour of the fog before a place, and how much it covers.
vec4 fogAt(vec3 place) {
#ifdef _SKELLAN_FOG
    float beyond = distance(place, _CameraPosition.xyz) - _AtmosphereScatteringFogStartDepth;
    float amount = clamp(beyond / (_AtmosphereScatteringFogEndDepth - _AtmosphereScatteringFogStartDepth), 0.0, 1.0);
    vec4 fog = mix(_AtmosphereScatteringFogColorScattered, _AtmosphereScatteringFogColorDirect, fogHeight(place));
    return vec4(fog.rgb, amount * (2 - amount) * _FogRate * fog.a);
#else
    return vec4(0);
#endif
}

vec3 air(vec3 seen, vec3 place) {
    vec4 fog = fogAt(place);
    return mix(seen, fog.rgb, fog.a);
}
