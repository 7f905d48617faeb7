// Surfaces of figures: a ramp of two and a half tones with coloured shade, rim light, shine, outline.
// Materials.md tells what a model brings along.
uniform sampler2D _MainTex;
uniform vec4 _MainPlace = vec4(1, 1, 0, 0);
uniform vec4 _Color = vec4(1);
uniform vec4 _Shade = vec4(0.76, 0.68, 0.84, 1);    // stains the side away from the light
uniform float _Edge = 0.5;                          // where the shade begins: 0 behind, 1 right under the light
uniform float _Soft = 0.03;
uniform float _Round = 0;                           // how far the lit side leans towards the shade before it begins
uniform float _Receive = 1;                         // how much of other things' shadows it takes
#switch RECEIVES _Receive
uniform float _Stain = 0;                           // whether the vertex colour stains (1) or only leads into the shade (0)
uniform float _Rim = 1;                             // how much of the sky's light its edges take
uniform float _Shine = 0;
uniform float _Gleam = 0.8;                         // hair that is painted paler than this shines
uniform vec4 _Glow = vec4(0, 0, 0, 1);              // light of its own
uniform float _Outline = 1;                         // thousandths of the distance to the camera
uniform vec4 _OutlineColor = vec4(0.36, 0.28, 0.40, 1); // stains the surface's colour
uniform float _Cutoff = 0.5;

uniform float _Grayscale = 0;
#switch GRAYSCALE _Grayscale
uniform float _Disolve = 0;                         // 0 there, 1 gone
#switch DISSOLVE _Disolve
uniform float _DisolveSize = 1;                     // of its pattern: on a giant, a fine one looks like scratches
uniform sampler2D _Noise;
uniform vec4 _DisolveColor = vec4(0.75, 0.95, 1, 1);  // of the edge that eats it away
uniform vec4 _Flash = vec4(1, 1, 1, 0);             // covers it with a colour, as far as that is opaque: a hit

// The middle of a head: its face is shaded as a ball around it. The mask darkens the face from above.
uniform float Snm_X = 0;
uniform float Snm_Y = 0;
uniform float Snm_Z = 0;
#switch ROUND Snm_Y
uniform float _FacialMaskFactor = 0;

// Where a face's irises lie in its texture, and a colour that they take on as far as it is opaque.
uniform float _IrisLeft = 0;
uniform float _IrisTop = 0;
uniform float _IrisRight = 0;
uniform float _IrisBottom = 0;
uniform vec4 _EyeColor = vec4(1, 1, 1, 0);

uniform vec4 _Glare = vec4(0);                      // around the sun or moon in the picture, which lies there
uniform vec4 _ToDisc = vec4(0, 1, 0, 0);

// The light that the sky draws along edges. How far a surface turns towards it is its normal's product with the way, plus W.
uniform vec4 _EdgeWay = vec4(0, 1, 0, 0);
uniform vec4 _EdgeLight = vec4(1, 1, 1, 0);         // W: how far it takes the place of the outline

uniform float _FigureGrade = 0;
#switch GRADED _FigureGrade
uniform vec4 _FigureGradeRows[3];                   // a colour matrix
uniform vec4 _SkinGradeRows[3];                     // the same, with a cleaner colour
uniform vec4 _SkinLight = vec4(1);                  // the key light, without what would make skin look raw or dead
uniform vec4 _SkinShade = vec4(1, 1, 1, 0.65);      // the hue of its shade, and how far that replaces the sky's

#include Surroundings

vec3 graded(vec3 seen) {
#ifdef GRADED
    vec4 whole = vec4(seen, 1);
#ifdef SKIN
    return max(vec3(dot(whole, _SkinGradeRows[0]), dot(whole, _SkinGradeRows[1]), dot(whole, _SkinGradeRows[2])), 0);
#else
    return max(vec3(dot(whole, _FigureGradeRows[0]), dot(whole, _FigureGradeRows[1]), dot(whole, _FigureGradeRows[2])), 0);
#endif
#else
    return seen;
#endif
}

#ifdef DISSOLVE
// The pattern lies in space: the texture of a monster is a few narrow stripes, which would vanish one by one.
even vec2 grain;
#endif

#ifdef VERTEX
vec3 stand(vec3 position) {
    vec3 place = (_World * vec4(position, 1)).xyz;
#ifdef DISSOLVE
    grain = (place.xy + place.z * vec2(0.8, 0.35)) * 0.9 / _DisolveSize;
#endif
    return place;
}
#else
// Gives how near the pixel is to vanishing, from 0 to 1.
float dissolve() {
#ifdef DISSOLVE
    float left = texture(_Noise, grain).r - (_Disolve * 1.16 - 0.14);
    if (left < 0) discard;
    return 1 - smoothstep(0.05, 0.14, left);
#else
    return 0.0;
#endif
}
#endif

#pass Colour
#include Lighting

// Orange light would turn blue hair grey. The cooler a colour is, the less of the warmth reaches it.
vec3 lightOn(vec3 surface, vec3 light) {
#ifdef HAIR
    float cool = smoothstep(0.1, 0.4, (surface.b - surface.r) / (surface.b + 0.01));
    return light + vec3(-0.45, 0.1, 0.65) * cool * max(light.r - light.b, 0.0);
#else
    return light;
#endif
}

even vec3 place;
varying vec3 normal;
varying vec3 sight;
varying vec4 tint;
varying float baked;
varying vec4 haze;
even vec4 amongShadows;
varying float skyward;                              // how much of the sky's light an edge here takes
#vertex
void main() {
    place = stand(_Position);
    normal = mat3(_World) * _Normal;
    uv = _Uv * _MainPlace.xy + _MainPlace.zw;
    vec4 tone = _VertexColor;
    sight = _CameraPosition.xyz - place;
    vec3 drawn = place;
#ifdef FACE
    // Brows show through a fringe, as they do in a drawing.
    if (tone.g == 0.0) {
        vec3 toCamera = normalize(sight);
        drawn += toCamera * 0.035 * smoothstep(0.55, 0.8, dot(toCamera, normalize(normal)));
        tone.g = 1.0;
    }
#endif
    gl_Position = _ViewProjection * vec4(drawn, 1);
    tint = vec4(mix(vec3(1), tone.rgb, _Stain) * _DiffuseRemapColor.rgb, 1) * _Color;
#ifdef MIXED
    tint.a *= tone.a;
#endif
    baked = tone.g;
#ifdef FACE
    // Tears have no red; they are marked as brighter than anything in the open.
    if (_VertexColor.r == 0.0 && _VertexColor.g > 0.0) baked = 2.0;
#endif
    skyward = clamp(dot(normalize(normal), _EdgeWay.xyz) + _EdgeWay.w, 0.0, 1.0) * _Rim * max(_EdgeLight.a, 0.25) * tone.g;
    haze = fogAt(place);
    amongShadows = shadowPlace(place, normalize(normal));
}
#fragment
#if defined(EMBERS) && !defined(FAST)
#include Crystal

// The texture of a monster has a column for each of five materials. The first two are clouded: they have four brightnesses, one below the
// other, in each of which lies half a plane, its right angle at the upper right. The sides of a spike have the whole width of theirs. Only
// the fourth is clear.
vec3 clouded(vec3 seen, vec3 n, vec3 d) {
    const float Gap = 0.031;
    bool isHalf = uv.x < 0.4;
    vec2 cells = vec2(5, isHalf ? 4 : 1) / (1 - 2 * Gap);
    vec2 within = (fract(uv * cells * (1 - 2 * Gap)) - Gap) / (1 - 2 * Gap), pixel = fwidth(uv) * cells;
    vec4 to = isHalf ? vec4(1, 1 - within.x, within.y, 1) : vec4(within.x, 1 - within.x, 1 + within.y, 1);
    bool isClear = uv.x > 0.6 && uv.x < 0.8;
    return crystal(seen, n, d, to, isHalf ? vec4(0, pixel, 0) : vec4(pixel.xx, 0, 0), isClear ? 1.0 : _Shine, _SpecularRemapColor.rgb);
}
#endif
void main() {
    vec4 surface = texture(_MainTex, uv) * tint;
#ifdef FACE
    if (uv.x >= _IrisLeft && uv.x <= _IrisRight && uv.y >= _IrisTop && uv.y <= _IrisBottom) {
        // Pupil and gleam stay dark and white.
        float brightest = max(surface.r, max(surface.g, surface.b)), white = min(surface.r, min(surface.g, surface.b));
        surface.rgb = mix(surface.rgb, mix(_EyeColor.rgb * brightest, vec3(1), white * white), _EyeColor.a);
    }
#endif
#ifdef CUTOUT
    if (surface.a < _Cutoff) discard;
#endif
    float fading = dissolve();
#ifndef MIXED
    surface.a = 1;
#endif
    vec3 toCamera = normalize(sight);
    vec3 around = vec3(0);
#ifdef UNLIT
    vec3 result = surface.rgb + _Glow.rgb * _EmissionRemapColor.rgb;
#else
    vec3 n = normalize(normal);
#ifdef TWO_SIDED
    if (!gl_FrontFacing) n = -n;
#endif
#ifdef ROUND
    vec3 fromMiddle = place - vec3(Snm_X, Snm_Y, Snm_Z);
    n = normalize(fromMiddle);
#endif
#ifdef RECEIVES
#ifdef TWO_SIDED
    float sun = sunlight(shadowPlace(place, n));
#else
    float sun = sunlight(amongShadows);
#endif
    // Figures have drawn shadows with an edge, stages soft ones.
    sun = mix(1.0, mix(smoothstep(0.2, 0.6, sun), sun, _Stain), _Receive);
#else
    float sun = 1;
#endif
    float light = dot(n, _SunDirection.xyz) * 0.5 + 0.5 - (1 - baked) * (1 - _Stain) * 0.6;
    // Never sharper than a pixel, or the shade in a narrow fold falls apart into dashes.
    float soft = max(_Soft, fwidth(light));
    float lit = smoothstep(_Edge - soft, _Edge + soft, light) * sun * underClouds(place);
    float halfway = smoothstep(0.3 * _Edge - 2 * soft, 0.3 * _Edge + 2 * soft, light);
#ifdef ROUND
    lit *= 1 - _FacialMaskFactor * smoothstep(-0.02, 0.05, fromMiddle.y);
#endif
    vec3 ambient = shadeLight(n) + _ShadowColor.rgb * (1 - sun);
#ifdef SKIN
    vec3 sunColor = _SkinLight.rgb;
    // Skin keeps the light's own hue in its shade: a coloured sky would turn it raw. Nor is painted shade darkened twice.
    ambient = mix(ambient, _SkinShade.rgb * dot(ambient, vec3(0.3, 0.59, 0.11)), _SkinShade.a);
    float palest = min(surface.r, min(surface.g, surface.b));
    vec3 shade = mix(surface.rgb, sqrt(surface.rgb), 0.55 * smoothstep(0.35, 0.6, palest)) * _Shade.rgb * ambient;
#else
    vec3 sunColor = lightOn(surface.rgb, _SunColor.rgb);
    vec3 shade = surface.rgb * _Shade.rgb * ambient * mix(mix(_Shade.rgb, vec3(1), 0.4), vec3(1), halfway);
#endif
    float leaning = _Round;
#if !defined(SKIN) && !defined(HAIR) && !defined(EMBERS) && !defined(FAST)
    // White cloth in the sun has only this to show its form.
    leaning += 0.25 * smoothstep(0.7, 0.95, min(surface.r, min(surface.g, surface.b)));
#endif
    vec3 bright = surface.rgb * sunColor * mix(vec3(1), _Shade.rgb, leaning * (1 - smoothstep(_Edge, 0.98, light)));
    vec3 shine = vec3(0);
#ifdef METAL
    vec3 mirrored = reflect(-toCamera, n);
    float gleam = 0.22 * smoothstep(-0.1, 0.5, mirrored.y) - 0.5 * (1 - smoothstep(0.1, 0.45, abs(mirrored.y + 0.25)));
    // The sun fades out: on a broad plate a spot with an edge would be a pale patch.
    float flare = smoothstep(0.78, 1.0, dot(mirrored, _SunDirection.xyz));
    shine += (surface.rgb * gleam + 0.5 * flare * flare) * _Shine * (0.4 + 0.6 * lit);
#endif
    float turned = 1 - max(dot(n, toCamera), 0);
#ifdef HAIR
    // The painted band of light shines where it faces the camera, and so glides over a head that turns.
    float gloss = smoothstep(_Gleam, 1, min(surface.r, min(surface.g, surface.b)));
    shine += surface.rgb * gloss * (1 - turned) * _Shine * (0.35 + 0.65 * lit);
#endif
#if defined(EMBERS) && defined(FAST)
    // Crystal: its planes throw back the sky and flash in the sun, and light that came through it glows in the shade.
    vec3 thrown = reflect(-toCamera, n);
    shine += (surface.rgb * 0.7 + 0.3) * _SunColor.rgb * _Shine
        * (0.3 * smoothstep(0.1, 0.8, thrown.y) + smoothstep(0.80, 0.88, dot(thrown, _SunDirection.xyz)));
    shine += surface.rgb * _Shine * 0.6 * (1 - turned) * (1 - lit);
#endif
    shine += (surface.rgb * 0.7 + 0.3) * _EdgeLight.rgb * smoothstep(0.4, 0.9, turned) * skyward * 0.75;
#ifndef FAST
    // Whoever stands against a low sun has burning edges where they face it in the picture, though her light comes from the front.
    vec3 fromDisc = -toCamera - _ToDisc.xyz;
    float against = smoothstep(0.75, 0.25, dot(fromDisc, fromDisc)) * smoothstep(0.1, 0.6, -dot(n, fromDisc) / (length(fromDisc) + 0.05));
    shine += (surface.rgb * 0.5 + 0.5) * _Glare.rgb * _Glare.a * _Glare.a * against * smoothstep(0.45, 0.8, turned) * _Rim;
#endif
    vec3 result = mix(shade, bright, lit);
#if defined(EMBERS) && !defined(FAST)
    result = clouded(result, n, -toCamera);
#endif
    result += shine * _SpecularRemapColor.rgb + _Glow.rgb * _EmissionRemapColor.rgb;
#ifdef EMBERS
    if (baked < 0.01) result = surface.rgb * _EmissionRemapColor.rgb;
#endif
    vec3 added = surface.rgb * lightOn(surface.rgb, sideLights(place, n));
#ifdef SKIN
    // All of a face gains the same share, or a lamp right before it would make its lines as pale as its cheeks.
    float painted = max(surface.r, max(surface.g, surface.b)) + 0.01;
    result = painted * filled(result / painted, added / painted, 0.98);
    // Cut off at white, bright skin would turn yellow and lose its cheeks: it keeps its hue.
    result /= max(max(result.r, max(result.g, result.b)), 1.0);
#else
    result = filled(result, added, 1.04);
#if !defined(HAIR) && !defined(EMBERS) && !defined(FAST)
    // Close to white, tones come in gently: cut off there, folds would be lost in a blank area.
    float brightest = max(result.r, max(result.g, result.b)), over = max(brightest - 0.85, 0.0);
    result *= 1 - over * over * 2 / ((1 + 2 * over) * (brightest + 0.01));
#endif
#endif
#ifdef FACE
    // Water keeps its hue in coloured light, and shows its edge in the dark.
    if (baked > 1.5) result = mix(result, surface.rgb * max(0.5, max(_SunColor.r, max(_SunColor.g, _SunColor.b))), 0.65);
#endif
#if defined(GRADED) && !defined(FAST)
    // The light behind a dark shape comes softly around it: sharp, it would scratch each fold and finger white.
    vec3 white = graded(vec3(1));
    float round = smoothstep(0.25, 1.0, turned);
    around = _SunColor.rgb * (0.03 + 0.34 * round * round) * smoothstep(0.32, 0.1, max(white.r, max(white.g, white.b)));
#endif
#endif
#ifdef GRAYSCALE
    result = mix(result, vec3(dot(result, vec3(0.3, 0.59, 0.11))), _Grayscale);
#endif
    result = mix(mix(graded(result) + around, _DisolveColor.rgb, fading), _Flash.rgb, _Flash.a);
    color = vec4(mix(result, haze.rgb, haze.a), surface.a);
}

#pass Outline cull=front
varying vec3 ink;
varying vec3 haze;
#vertex
void main() {
    vec3 place = stand(_Position);
    // The distance from which a lens of 35 degrees would show it as large as this camera does.
    float zoom = length(vec3(_ViewProjection[0][1], _ViewProjection[1][1], _ViewProjection[2][1]));
    float away = (_ViewProjection * vec4(place, 1)).w * 3.17 / zoom;
    // Thinner far away, but never so thin that it breaks into dots.
    float pixel = 0.63 * away * _Screen.w;
    float width = _VertexColor.a * max(_Outline * 0.001 * min(away, 2 + 0.35 * away), pixel * min(_Outline, 1.05));
    vec3 stain = _OutlineColor.rgb;
    float setBack = 2.5;
#ifdef FAST
    // With one sample to a pixel, a thin line falls apart into dashes: it is drawn wide, and as much paler.
    float drawn = max(width, pixel * 1.55 * min(_VertexColor.a * 5, 1.0));
    stain = mix(_Shade.rgb, stain, width / (drawn + 1e-9));
    width = drawn;
    setBack = 6;
#endif
    vec3 tone = stain * _SkyLight.rgb;
    // Outwards as the camera sees it: along the normal itself, the line would thin wherever that leans towards the lens.
    vec3 sight = normalize(place - _CameraPosition.xyz), hull = normalize(mat3(_World) * _Hull);
    vec3 across = hull - sight * dot(hull, sight);
    // Where the line turns to the sky's light, that takes its place, and is broader.
    float reach = length(across);
    float lit = clamp(dot(across, _EdgeWay.xyz) / (reach + 0.001) + _EdgeWay.w, 0.0, 1.0) * _EdgeLight.a * _Rim
        * min(_VertexColor.a * 3, 1.0) * _VertexColor.g * min(10 / away, 1.0);
#ifdef HAIR
    // How far the head as a whole turns away here. Light along strands that lie on others would look like scratches.
    float aside = smoothstep(0.5, 0.75, 1 - abs(dot(sight, normalize(mat3(_World) * _Normal))));
    lit *= aside;
    // Between strands the line has the hair's own colour and light, only darker. The contour of a head is as dark as any other.
    float sunny = smoothstep(_Edge - 0.1, _Edge + 0.1, dot(normalize(mat3(_World) * _Normal), _SunDirection.xyz) * 0.5 + 0.5);
    vec3 own = vec3(0.80, 0.62, 0.68) * mix(_Shade.rgb * _SkyLight.rgb, _SunColor.rgb, sunny);
    tone = mix(max(tone, own), tone, aside);
#endif
    width = max(width, lit * min(0.0034 * away, 0.009));
    place += across / max(reach, 0.35) * width;
    // Set back by a few widths, it stays off what is too small to have one: a nose or a fringe seen from afar.
    float back = width * setBack;
#ifdef HAIR
    // There, strands show less than a pixel of the next one, and the line between the two would be dashes.
    back += 0.06 * aside;
#endif
    place += sight * back;
    uv = _Uv * _MainPlace.xy + _MainPlace.zw;
    gl_Position = _ViewProjection * vec4(place, 1);
    vec4 fog = fogAt(place);
    ink = _Color.rgb * tone * _DiffuseRemapColor.rgb * (1 - fog.a);
    haze = fog.rgb * fog.a;
    vec3 light = _EdgeLight.rgb * _SpecularRemapColor.rgb * 0.95;
    // The surface fills what the light leaves open, and no more: cut off at white, gold on a white sleeve would be lemon.
    ink = mix(ink, max(1 - light, 0) * 0.5 * (1 - fog.a), lit);
    haze += graded(light) * (1 - fog.a) * lit;
}
#fragment
void main() {
#ifdef DISSOLVE
    // Through the holes, the hull would show as dark patches.
    if (_Disolve > 0.08) discard;
#endif
    color = vec4(graded(textureLod(_MainTex, uv, 1).rgb * ink) + haze, 1);
}

#pass Shadow colour=keep
#vertex
void main() {
    uv = _Uv * _MainPlace.xy + _MainPlace.zw;
    gl_Position = _ViewProjection * vec4(stand(_Position), 1);
}
#fragment
void main() {
#ifdef CUTOUT
    if (texture(_MainTex, uv).a < _Cutoff) discard;
#endif
    dissolve();
}
