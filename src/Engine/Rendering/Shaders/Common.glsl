// What every shader knows. Colours are as the screen shows them; x is right, y up, z forwards.
// Where a triangle covers only a part of a pixel, "varying" is measured in that part, so that no colour is one from beyond the edge. "even" is
// measured in the middle of every pixel: for places, which shadows and patterns compare from pixel to pixel.
#ifdef VERTEX
#define varying centroid out
#define even out
in vec3 _Position;
in vec3 _Normal;
in vec3 _Hull;
in vec2 _Uv;
in vec4 _VertexColor;
in vec2 _LightMapUv;
#else
#define varying centroid in
#define even in
out vec4 color;
#endif

layout(std140) uniform Frame {
    mat4 _ViewProjection;
    mat4 _FromClip;
    mat4 _ToShadows;        // from the world to the shadow map for all
    vec4 _NearScale;        // and from there to the one for near things
    vec4 _NearShift;
    vec4 _CameraPosition;
    vec4 _CameraForward;
    vec4 _Screen;           // width, height, 1 / width, 1 / height
    vec4 _Clip;             // near, far, up to where the near shadow map counts
    vec4 _Clock;            // game seconds
    vec4 _SunDirection;     // towards the light
    vec4 _SunColor;
    vec4 _SkyLight;         // what the shade receives from above
    vec4 _GroundLight;      // and from below
};

uniform mat4 _World;
varying vec2 uv;
