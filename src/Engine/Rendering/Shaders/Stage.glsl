// Surfaces of stages: flat planes with soft gradients. Light and fog are worked out at the vertices, so that the many
// pixels cost little. Materials.md tells what a model brings along.
uniform sampler2D _MainTex;
uniform sampler2D _Noise;
uniform vec4 _Color = vec4(1);
uniform vec4 _Shade = vec4(0.69, 0.71, 0.84, 1);    // stains the side away from the light
uniform vec4 _Glow = vec4(0, 0, 0, 1);
uniform float _Edge = 0.56;                         // where the shade begins: 0 behind, 1 right under the light
uniform float _Soft = 0.1;
uniform float _Cutoff = 0.5;
uniform float _Sway = 0.06;                         // metres that wind moves foliage
uniform float _Tile = 0.6;                          // metres across a stone
uniform float _Stretch = 2;                         // how many times as long as high a stone in a course is
uniform float _Polish = 0;
uniform float _Along = 1;                           // how many times as long as wide the marks of a worn surface are
uniform vec4 _Grown = vec4(1);                      // what grows on turf, and the earth that feet have laid bare
uniform vec4 _Worn = vec4(1);
uniform float _Litter = 0;                          // whether fallen leaves lie there in place of grass
uniform float _Level = 0;                           // of the water that a reflection lies in
uniform sampler2D _LightMap;                        // light that was worked out beforehand
uniform vec4 _LightMapPlace = vec4(1, 1, 0, 0);     // the renderer's part of it: scale and beginning
#switch BAKED _LightMap
uniform sampler2D _Reflection;                      // what stands above the water, with left and right exchanged; clear where only sky is
#switch REFLECTING _Reflection

// Of the mood.
uniform vec4 _Land = vec4(1);
uniform vec4 _LandShade = vec4(1);
uniform vec4 _Lamps = vec4(0);
uniform vec4 _Glare = vec4(0);
uniform vec4 _ToDisc = vec4(0, 1, 0, 0);
uniform float _Mist = 0;
uniform sampler2D _CloudBank;                       // the clouds that the sky shows, too
uniform vec4 _CloudLight = vec4(1);
uniform vec4 _CloudShade = vec4(0.71, 0.80, 0.89, 1);

#include Surroundings

#ifdef VERTEX
vec3 stand() {
    vec3 world = (_World * vec4(_Position, 1)).xyz;
#ifdef WIND
    float time = _Clock.x * 1.5 + world.x * 0.7 + world.z * 0.5;
    float gust = sin(time);
    world += vec3(gust + 0.4 * sin(time * 2.7 + world.y * 5), -0.2 * gust, 0.4 * gust) * _Sway * _VertexColor.a;
#endif
    return world;
}
#endif

#pass Colour
#include Lighting

even vec3 place;
varying vec3 normal;
varying vec3 shaded;
varying vec3 sunned;
varying vec4 haze;
even vec4 amongShadows;
#if defined(TURF) && !defined(FAST)
varying vec2 trodden;                               // how bare the ground is, and how much of that the vertex colours show
#endif
#ifdef BAKED
varying vec2 baked;
#endif
#if defined(WORN) || defined(GRAIN) && !defined(FAST)
varying float fibre;                                // which way wood has grown: 1/3 along x, 2/3 along z, 1 upwards; 0 on what isn't wood
#endif
#if defined(CRYSTAL) && !defined(FAST)
even vec4 toEdges;                                  // of the plane that a place lies on: left, right, lower, upper
#endif
#ifdef WATER
varying float offshore;                             // 0 at the land, 1 where the water is deep
#endif
#ifdef CLOUD
varying float raised;                               // 0 at a cloud's foot, 1 at the height of its crown
#endif
#if defined(WIND) && !defined(FAST)
even vec4 leaf;                                     // shares of the foot, a side and the tip of a leaf, and on which side of its rib it is
even float heart;                                   // 1 in the dark mass behind leaves
even vec3 rest;                                     // the place without wind
flat even vec2 ownMarks;                            // where in the brush's marks half a leaf lies
#endif
#if defined(CROWNS) && !defined(FAST)
varying float crown;                                // 1 in masses of leaves
#endif
#vertex
void main() {
    place = stand();
#if defined(CROWNS) && !defined(FAST)
    crown = _VertexColor.a;
#endif
#if defined(WIND) && !defined(FAST)
    int corner = int(_VertexColor.a * 255 + 0.5) & 7;
    leaf = vec4(corner == 1, corner == 2 || corner == 4, corner == 3, float(corner == 2) - float(corner == 4));
    heart = float(corner == 5);
    rest = (_World * vec4(_Position, 1)).xyz;
    ownMarks = fract(_Position.xz * 3.7 + _Position.y);
#endif
    uv = _Uv;
#if defined(TURF) && !defined(FAST)
    trodden = vec2(_VertexColor.a, smoothstep(0.25, 0.75, _VertexColor.a));
#endif
#if defined(WORN) || defined(GRAIN) && !defined(FAST)
    fibre = _VertexColor.a;
#endif
#if defined(CRYSTAL) && !defined(FAST)
    int corner = int(_VertexColor.a * 255 + 0.5);
    toEdges = corner == 0 ? vec4(1) : corner == 5 ? vec4(0, 0, 1, 1)
        : vec4(corner == 2 || corner == 3, corner == 1 || corner == 4, corner > 2, corner < 3);
#endif
#ifdef WATER
    offshore = _VertexColor.a;
#endif
#ifdef CLOUD
    raised = _VertexColor.a;
#endif
#ifdef BAKED
    baked = _LightMapUv * _LightMapPlace.xy + _LightMapPlace.zw;
#endif
#ifdef HALO
    vec3 right = normalize(cross(vec3(0, 1, 0), _CameraForward.xyz));
    place += right * uv.x + cross(_CameraForward.xyz, right) * uv.y + normalize(_CameraPosition.xyz - place) * abs(uv.x) * 0.6;
    uv = sign(uv);
    shaded = _VertexColor.rgb * _Lamps.rgb * _Veil.rgb;
#endif
#ifdef SUNLIGHT
    // A shaft that is seen from its edge would be a bright line.
    vec3 across = mat3(_World) * _Normal;
    float seenWide = max(across.y, smoothstep(0.05, 0.35, abs(dot(normalize(place - _CameraPosition.xyz), across))));
    shaded = _VertexColor.rgb * _Glare.rgb * min(_Glare.a * 4, 1.0) * _Land.rgb * _Veil.rgb * seenWide;
#endif
    gl_Position = _ViewProjection * vec4(place, 1);
#if !defined(HALO) && !defined(SUNLIGHT)
#ifdef MIRRORED
    place.y = 2 * _Level - place.y;
#endif
#if defined(TEXTURED) || defined(CLOUD)
    vec2 own = vec2(0);
#else
    vec2 own = _Uv;
#endif
    vec3 n = normal = normalize(mat3(_World) * _Normal);
    vec3 surface = _VertexColor.rgb * _Color.rgb * _DiffuseRemapColor.rgb;
    amongShadows = shadowPlace(place + n * 0.06, n);
    float light = dot(n, _SunDirection.xyz);
    vec3 ambient = shadeLight(n) * _Shade.rgb * _LandShade.rgb * (1 + 0.14 * light);
    vec3 lit = mix(ambient, _SunColor.rgb * (0.88 + 0.2 * light), smoothstep(_Edge - _Soft, _Edge + _Soft, light * 0.5 + 0.5));
    vec3 fromDisc = normalize(place - _CameraPosition.xyz) - _ToDisc.xyz;
#if !defined(FAST) || !defined(SHADOWED) && !defined(WIND)
    lit = mix(lit, ambient, cloudShadow(place));
#endif
#if defined(WIND) && !defined(FAST)
    // Leaves before the sun let its light through.
    lit += _SunColor.rgb * vec3(0.34, 0.3, 0.14) * _Glare.a / (1 + 5 * dot(fromDisc, fromDisc));
#endif
#if !defined(SHADOWED) && !defined(WIND)
    // Against a low sun, the slopes that face it in the picture are lit, as a painter would have them. With the sun behind the camera
    // they have its light already, and more would make ripe fields and blossoms glow.
    float besideDisc = length(fromDisc);
    lit += _Glare.rgb * _SunColor.rgb * _Glare.a * _Glare.a * 0.75 * outskirts(place) * smoothstep(1.6, 0.9, besideDisc)
        * smoothstep(0.2, 0.6, -dot(n, fromDisc) / (besideDisc + 0.01));
#endif
    vec3 more = surface * _Lamps.rgb * own.x + _Glow.rgb * _EmissionRemapColor.rgb, added = surface * sideLights(place, n);
    shaded = filled(surface * mix(ambient * _Land.rgb, vec3(1), own.y) + more, added, 1.08) * _Veil.rgb;
    sunned = filled(surface * mix(lit * _Land.rgb, vec3(1), own.y) + more, added, 1.08) * _Veil.rgb;

    float low = 1 - fogHeight(place);
    haze = fogAt(place);
    haze.a += (1 - haze.a) * _Mist * low * low * min(haze.a * 3, 1.0);
    haze.a *= 1 - 0.5 * min(own.y + own.x * _Lamps.r * 0.3, 1.0);
    float spread = 1 / (1 + 20 * dot(fromDisc, fromDisc));
    haze.rgb = mix(haze.rgb, _Glare.rgb * _Veil.rgb, _Glare.a * spread * spread);
#ifdef CLOUD
    // As in the sky.
    float glare = _Glare.a * spread * spread;
    haze.a *= 0.75;
    shaded = mix(_CloudShade.rgb, _Glare.rgb, glare) * _Veil.rgb;
    sunned = (_CloudLight.rgb + _Glare.rgb * glare * max(1 - _CloudLight.rgb, 0.0)) * _Veil.rgb;
#endif
#endif
}
#fragment
#if defined(CRYSTAL) && !defined(FAST)
#include Crystal
#endif
float chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }

// Which stone a place lies on, how far from its edge, and where from its middle, in stones.
vec3 stone(vec2 at, out vec2 within) {
#ifdef HEXAGONS
    const vec2 period = vec2(1.73205, 1);
    vec2 a = mod(at, period) - period / 2, b = mod(at + period / 2, period) - period / 2;
    within = dot(a, a) < dot(b, b) ? a : b;
    return vec3(floor((at - within) * 2 / period + 0.5), 0.5 - max(abs(within.y), dot(abs(within), vec2(0.866, 0.5))));
#else
    at.x = at.x / _Stretch + floor(at.y) * 0.41;
    within = fract(at) - 0.5;
    vec2 inside = (0.5 - abs(within)) * vec2(_Stretch, 1);
    return vec3(floor(at), min(inside.x, inside.y));
#endif
}

#if defined(TURF) && !defined(FAST)
// Ground as painted with a broad brush: patches of a sunny and a cool tone, and earth where many feet have been. Their edges are ragged by
// the blades, which show near the camera and melt into one tone further off.
vec3 turf() {
    vec3 marks = texture(_Noise, place.xz * 0.7).rgb - 0.5;
    float blades = mix(marks.g, marks.b, _Litter), broad = textureLod(_Noise, place.xz * 0.065, 0).r - 0.5;
    float bare = smoothstep(0.43, 0.57, trodden.x + broad * 0.6 + marks.r * 0.25 - blades * 0.4);
    float sunny = smoothstep(-0.06, 0.06, broad + blades * 0.15) - 0.5;
    vec3 grown = 1 + vec3(0.18, 0.11, -0.03) * sunny + mix(vec3(0.42, 0.36, 0.28), vec3(0.8, 0.4, 0.16), _Litter) * blades;
    vec3 earth = 1 + vec3(0.09, 0.1, 0.12) * sunny + 0.06 * (marks.r + marks.g) - 0.5 * bare * (1 - bare);
    // The vertices are too far apart for such an edge: theirs is taken back.
    return mix(_Grown.rgb * grown, _Worn.rgb * earth, bare) / mix(_Grown.rgb, _Worn.rgb, trodden.y);
}
#endif

#if (defined(WIND) || defined(CLOUD) || defined(CROWNS)) && !defined(FAST)
// Covers only a share of the pixel's samples, so that edges are as smooth as those of polygons.
void cut(float cover) {
    if (cover < 0.125)
        discard;
#ifdef GL_ARB_sample_shading
    int samples = (1 << int(cover * 4 + 0.5)) - 1;
    gl_SampleMask[0] = samples | samples << 4;
#endif
}
#endif

#if defined(WIND) && !defined(FAST)
// Polygons become leaves, rounded from foot to tip, with a rib and the marks of a brush. The mass behind them is painted as leaves in
// the shade, and frays where one looks along it.
vec3 leaves() {
    vec3 faces = abs(normal);
    vec2 plane = faces.y > max(faces.x, faces.z) ? rest.xz : faces.x > faces.z ? rest.zy : rest.xy;
    vec2 along = vec2(leaf.w, leaf.z - leaf.x);
    float among = texture(_Noise, plane * 0.15).b * 0.6 + texture(_Noise, plane * 0.4).b * 0.4 - 0.46;
    float mark = texture(_Noise, ownMarks + along * 0.085).b - 0.46;
    float rounded = 24 * leaf.x * leaf.z - leaf.y * leaf.y + mark * 0.9 * (leaf.x + leaf.z) * leaf.y;
    float facing = abs(dot(normalize(place - _CameraPosition.xyz), normalize(normal))) - 0.45 + among * 1.6;
    bool isLeaf = leaf.x + leaf.y + leaf.z > 0.5, isHeart = heart > 0.5;
    float inside = isHeart ? facing : rounded;
    float cover = clamp(inside / (fwidth(inside) + 1e-5) + 0.5, 0.0, 1.0);
    // Near the camera one sees the rib and its veins.
    float wash = texture(_Noise, ownMarks + along * 0.1).r - 0.5, blur = 30 * fwidth(leaf.y) + 12 * fwidth(along.y);
    float veins = (sin(along.y * 17 - leaf.y * 11) * 0.035 - 0.13 * max(1 - leaf.y * 16, 0.0)) / (1 + blur * blur);
    cut(isLeaf || isHeart ? cover : 1.0);
    if (isLeaf)
        return 1 + vec3(0.7, 0.6, 0.35) * wash + vec3(0.25, 0.22, 0.1) * mark + leaf.w * 0.1 + veins;
    return isHeart ? 0.86 + vec3(1.5, 1.4, 0.9) * among : vec3(1);
}
#endif

#if defined(CROWNS) && !defined(FAST)
// Trees far away fray where one looks along their crowns, and have lighter and darker tufts. These are as large in the picture however far
// away they are, as strokes of one brush.
vec3 tufts() {
    vec2 around = vec2(atan(place.z, place.x), place.y * inversesqrt(dot(place.xz, place.xz))) / 6.2831853;
    float among = textureLod(_Noise, around * 24, 0).b * 0.5 + textureLod(_Noise, around * 61, 0).b * 0.5 - 0.46;
    float facing = abs(dot(normalize(place - _CameraPosition.xyz), normalize(normal))) - 0.36 + among * 1.3;
    cut(crown > 0.5 ? clamp(facing / (fwidth(facing) + 1e-5) + 0.5, 0.0, 1.0) : 1.0);
    return 1 + vec3(1.1, 1, 0.7) * among * crown;
}
#endif

#if defined(GRAIN) && !defined(FAST)
// Calm strokes of a broad brush lie across walls and floors. On wood they are narrow, and follow its fibres.
vec3 brushed(vec2 plane) {
    const float alongZ = 0.5, upwards = 0.83;
    bool isWood = fibre > 0.1, isLevel = abs(normal.y) > 0.6;
    vec2 narrow = fibre > upwards || isLevel && fibre > alongZ ? vec2(1.7, 0.2) : vec2(0.2, 1.7);
    // Far away, narrow strokes melt into each other.
    float melted = isWood ? log2(max(distance(place, _CameraPosition.xyz), 1.0)) : 2.0;
    float mark = textureLod(_Noise, plane * (isWood ? narrow : vec2(0.12, 0.45)), melted).r - 0.5;
    return 1 + (isWood ? vec3(0.32, 0.29, 0.24) : vec3(0.11, 0.1, 0.08)) * mark;
}
#endif

#ifdef WORN
// What one sees of a surface from near: strokes of the brush on stone, and the fibres of timber. They lie in the thing's own space,
// and so go along when it moves.
vec3 worn() {
    mat3 turned = mat3(_World);
    vec3 at = (place - _World[3].xyz) * turned, faces = abs(normal * turned);
    if (fibre > 0.83) { at = at.yxz; faces = faces.yxz; }
    else if (fibre > 0.5) { at = at.zyx; faces = faces.zyx; }
    float scale = dot(turned[0], turned[0]);
    vec2 plane = faces.x > max(faces.y, faces.z) ? at.zy : vec2(at.x, faces.y > faces.z ? at.z : at.y);
    plane /= vec2(_Along, 1) * scale;
    float near = 1 / (1 + dot(place - _CameraPosition.xyz, place - _CameraPosition.xyz) * 0.02);
    // Stone lies in broad layers, with narrower strokes between them that only show from near.
    bool isTimber = _Along > 1;
    vec2 stroke = isTimber ? plane * 0.5 : vec2(plane.x * 0.14 + plane.y * 0.04, plane.y * 0.5);
    float wide = textureLod(_Noise, stroke * 0.5, 0).r, fine = textureLod(_Noise, stroke * 1.7, 0).r - 0.5;
    float ring = smoothstep(0.7, 1.0, abs(fract(wide * 5 + fine * 0.6) - 0.5) * 2);
    vec3 fibres = near * vec3(0.16, 0.18, 0.2) * (fine - 0.9 * ring) + sqrt(near) * vec3(0.4, 0.37, 0.3) * fine;
    vec3 layers = vec3(0.18, 0.17, 0.125) * (smoothstep(0.3, 0.7, wide) - 0.5) + near * 0.16 * fine;
    return 1 + (isTimber ? fibres : layers);
}
#endif

#ifdef CLOUD
// Heaps rise out of a level mist, into which their feet melt.
vec3 cloud() {
    vec3 bank = textureLod(_CloudBank, uv, 0).rgb;
#ifdef FAST
    if (bank.g < 0.5) discard;
    float mist = 0.5;
#else
    cut(bank.g);
    float mist = smoothstep(0.3, 0.75, textureLod(_Noise, place.xz * vec2(0.006, 0.009), 0).r);
#endif
    float heap = smoothstep(0.1, 1.0, bank.r / max(bank.g, 0.01));
    return mix(shaded, sunned, mix(mist, heap, smoothstep(0.0, 0.35, raised)));
}
#endif

#ifdef WATER
#ifdef REFLECTING
// Ripples draw things out towards the viewer, and break them the more, the further they reach into the water. "steep" is how far one looks
// down.
vec4 reflected(float ripple, float fine, float steep) {
    vec2 at = vec2(1 - gl_FragCoord.x * _Screen.z, gl_FragCoord.y * _Screen.w);
    float broken = min(at.y * 4, 1.0) * min(0.3 + steep * 9, 1.0) * (0.2 + ripple * 0.5 + fine * 0.5);
    vec2 drawn = vec2((fine - 0.5) * 0.006, -0.016 * broken);
    return (texture(_Reflection, at + drawn * 0.4) + texture(_Reflection, at + drawn * 0.8)
        + texture(_Reflection, at + drawn * 1.2) + texture(_Reflection, at + drawn * 1.6)) * 0.25;
}
#endif

vec4 water() {
    vec3 sight = place - _CameraPosition.xyz;
    vec3 d = normalize(sight);
    // Ripples are measured by the height of the eye, so that a pond and a lake far below are drawn alike.
    vec2 at = sight.xz / abs(sight.y);
    at = vec2(at.x * inversesqrt(length(at)), log2(length(at)));
    float ripple = textureLod(_Noise, at * vec2(0.4, 1.9) + vec2(0.004, 0.016) * _Clock.x, 0).r;
    float fine = textureLod(_Noise, at * vec2(2.1, 6.3) - vec2(0.012, 0.03) * _Clock.x, 0).r;
    // Under a low sun water has the colour of the air rather than its own.
    float mirror = max(haze.a * 0.8, _Glare.a * _Glare.a * 0.8);
    // Over the shallows one sees the ground rather than the sky.
    float shallow = 1 - offshore;
    vec4 seen = vec4(mix(sunned, haze.rgb, mirror), clamp(0.34 + shallow * 0.3 - d.y * 1.7 + (ripple - 0.5) * 0.3, 0.0, 0.88));
#ifndef FAST
    // Away from the land its tone deepens, where one looks down into it. A breeze draws long streaks in the colour of the air, which
    // reflect nothing, and far shores have a bright line at their foot.
    seen.a *= 0.82;
    seen.rgb *= 1 - vec3(0.3, 0.16, 0.08) * offshore * min(-d.y * 4, 1.0);
    float breeze = smoothstep(0.5, 0.62, textureLod(_Noise, at * vec2(0.12, 0.9) + vec2(0.002, 0.006) * _Clock.x, 0).r);
    float pixels = offshore / (fwidth(offshore) + 1e-4), beyond = smoothstep(3.5, 1.0, pixels) * smoothstep(25.0, 70.0, length(sight));
    seen = mix(seen, vec4(mix(sunned, haze.rgb, 0.7), 1), breeze * 0.3);
    seen = mix(seen, vec4(min(haze.rgb * 1.25, 1.0), 1), beyond * 0.7);
#endif
#ifdef REFLECTING
    vec4 mirrored = reflected(ripple, fine, -d.y);
    float open = 1 - seen.a, cover = seen.a + open * mirrored.a;
    seen = vec4((seen.rgb * seen.a + mirrored.rgb * open) / max(cover, 0.01), cover);
#endif
#ifndef FAST
    // Two thin lines of light lap at the land, the outer one broken.
    float wash = offshore * 16 + (ripple - 0.5) * 2.4;
    float foam = smoothstep(0.4, 0.1, abs(wash - 0.5)) * 0.5 + smoothstep(0.5, 0.1, abs(wash - 2.6)) * smoothstep(0.47, 0.6, fine) * 0.4;
    seen = mix(seen, vec4(mix(seen.rgb, haze.rgb, 0.25) + 0.3 * sunned, 1), foam);
#endif
    float aside = (d.x * _ToDisc.z - d.z * _ToDisc.x) / (0.05 - d.y * 0.35);
    float path = step(0.0, dot(d.xz, _ToDisc.xz)) * _Glare.a / (1 + aside * aside);
    float glint = smoothstep(1.25, 1.5, ripple * 0.7 + fine * 1.3 + path * 0.34) * (0.14 + path);
    vec3 light = mix(haze.rgb, _Glare.rgb * _Veil.rgb * 1.15, min(path * 3, 1.0));
    return mix(seen, vec4(light, 1), min(glint + path * 0.3, 1.0));
}
#endif

void main() {
#if defined(HALO)
    float near = max(1 - length(uv), 0.0);
    color = vec4(shaded * near * near * (0.35 + near * near), 1);
#elif defined(SUNLIGHT)
    color = vec4(shaded, 1);
#elif defined(WATER)
    color = water();
#elif defined(CLOUD)
    color = vec4(mix(cloud(), haze.rgb, haze.a), 1);
#else
#ifdef SHADOWED
    float sun = softSunlight(amongShadows, normal);
    vec3 seen = mix(shaded * (1 + _ShadowColor.rgb * (1 - sun)), sunned, sun * underClouds(place));
#else
    vec3 seen = mix(shaded, sunned, underClouds(place));
#endif
    float opacity = _Color.a;
#ifdef TEXTURED
    vec4 painted = texture(_MainTex, uv);
    seen *= painted.rgb;
    opacity *= painted.a;
#endif
#ifdef CUTOUT
    if (opacity < _Cutoff) discard;
#endif
#ifdef BAKED
    seen *= texture(_LightMap, baked).rgb;
#endif
#ifdef GRAIN
    vec2 plane = abs(normal.y) > 0.6 ? place.xz : vec2(abs(normal.x) > 0.72 ? place.z : place.x, place.y);
#ifndef FAST
    seen *= brushed(plane);
#endif
#endif
#if defined(TURF) && !defined(FAST)
    seen *= turf();
#endif
#if defined(WIND) && !defined(FAST)
    seen *= leaves();
#endif
#if defined(CROWNS) && !defined(FAST)
    seen *= tufts();
#endif
#ifdef WORN
    seen *= worn();
#endif
#if defined(CRYSTAL) && !defined(FAST)
    seen = crystal(seen, normalize(normal), normalize(place - _CameraPosition.xyz), toEdges, fwidth(toEdges), 1.0, _Veil.rgb);
#endif
#ifdef JOINTS
    vec2 within;
    vec3 laid = stone(plane / _Tile, within);
    float blur = length(fwidth(plane)) / _Tile * 0.6, own = chance(laid.xy);
    float joint = smoothstep(0.014 + blur, 0.014 - blur * 0.5, laid.z) * 0.03 / (0.03 + blur);
    float worn = smoothstep(0.06 + blur, 0.03, laid.z) * 0.03 / (0.03 + blur);
    // Of its edges, one side is lit more than the other.
    worn *= 0.07 + dot(within, vec2(0.1, 0.22));
#ifdef HEXAGONS
    // Floors are laid of stones from two quarries.
    vec3 tone = (own > 0.45 ? vec3(1, 0.99, 0.965) : vec3(0.9, 0.915, 0.95)) + 0.04 * own;
#else
    vec3 tone = mix(vec3(0.95, 0.955, 0.97), vec3(1.035, 1.025, 1), own);
#endif
    seen *= tone * (1 + worn - vec3(0.42, 0.42, 0.34) * joint);
#ifndef FAST
    // No two stones lie quite level, and each has a grain of its own.
#ifdef HEXAGONS
    vec2 hewn = vec2(cos(own * 3), sin(own * 3));
#else
    const vec2 hewn = vec2(1, 0);
#endif
    vec2 stroke = vec2(dot(plane, hewn), plane.y * hewn.x - plane.x * hewn.y) * vec2(0.25, 0.8);
    float strokes = smoothstep(0.3, 0.7, textureLod(_Noise, stroke + laid.xy * 0.37, 1.5).r) * 2 - 1;
    seen *= 1 + dot(within, vec2(own - 0.5, fract(own * 7) - 0.5)) * 0.2 + vec3(0.05, 0.05, 0.04) * strokes / (1 + blur * 60);
#endif
    vec3 d = normalize(place - _CameraPosition.xyz);
    float grazing = 1 - abs(dot(d, normal));
    seen = mix(seen, haze.rgb, _Polish * grazing * grazing * grazing * (0.7 + 0.5 * own) * (1 - joint));
#ifndef FAST
    // Towards a low sun, worn stones shine.
    vec3 beside = reflect(d, normal) - _ToDisc.xyz;
    float shine = _Glare.a * _Polish * (0.5 + 0.3 * own + 0.25 * strokes) * (1 - joint) / (1 + 30 * dot(beside, beside));
    seen = mix(seen, _Glare.rgb * _Veil.rgb, clamp(shine, 0.0, 0.6));
#endif
#endif
    color = vec4(mix(seen, haze.rgb, haze.a), opacity);
#endif
}

#pass Shadow colour=keep scenery
#vertex
void main() {
    uv = _Uv;
    gl_Position = _ViewProjection * vec4(stand(), 1);
}
#fragment
void main() {
#ifdef CUTOUT
    if (texture(_MainTex, uv).a < _Cutoff) discard;
#endif
}
